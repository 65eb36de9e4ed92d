import { useEffect, useState } from "react"
import { StyleSheet, View } from "react-native"
import { useFileDecrypt } from "@/data/hooks"
import { common, isVideo } from "@/foundation"
import { allowRotation } from "@/platform/device"
import { ZoomPager } from "@/platform/gestures"
import { useRetry } from "@/platform/network"
import { Image, Loader, type StyleBlocks, Text, useStyles } from "@/ui"
import { MediaHeader } from "./MediaHeader"
import { useSaving } from "./useSaving"
import { VideoPlayer, type VideoPlayerProps } from "./VideoPlayer"

/** A gallery of photos and videos with zoom, playback and a save button. Fills its parent. */
export const MediaGallery = ({
  attachments,
  pressedIndex = 0,
  hasSaveButton = true,
  onChange,
  onClose,
}: MediaGalleryProps) => {
  const [styles] = useStyles([blocks])
  const [index, setIndex] = useState(pressedIndex)
  const [hasHeader, setHasHeader] = useState(true)
  const { isSaving, banner, save } = useSaving()
  useEffect(() => setIndex(pressedIndex), [pressedIndex])
  useEffect(() => onChange?.(index), [index, onChange])
  useEffect(allowRotation, [])

  const current = attachments[index]
  if (!current) return <View style={styles.screen} />

  return (
    <View style={styles.screen}>
      <ZoomPager
        count={attachments.length}
        index={index}
        renderPage={(at) => (
          <MediaPage
            file={attachments[at]!}
            isShown={at === index}
            onChangeControlsVisibility={({ visible }) => setHasHeader(visible)}
          />
        )}
        canZoom={!isVideo(current.url)}
        swipeDownThreshold={20}
        onChange={setIndex}
        onSwipeDown={onClose}
        onTap={() => !isSaving && setHasHeader(!hasHeader)}
      />
      <View pointerEvents="box-none" style={styles.header}>
        <MediaHeader
          isVisible={hasHeader || isSaving}
          isSaving={isSaving}
          banner={banner}
          onClose={onClose}
          onSave={hasSaveButton ? () => save(current) : undefined}
        />
      </View>
    </View>
  )
}

/**
 * A page of the gallery. The file is decrypted only when the page is near, because a room can have
 * hundreds of files.
 */
export const MediaPage = ({ file, isShown, onChangeControlsVisibility }: MediaPageProps) => {
  const [styles] = useStyles([blocks])
  const { data, loading } = useFileDecrypt(file.path, file.signature)
  const [hasFailed, setHasFailed] = useState(false)
  useRetry(hasFailed, () => setHasFailed(false))
  if (loading) return <Loader color="#fff" />
  // An encrypted copy that is missing or damaged is replaced by the file on the server.
  const source = { uri: data ?? (file.signature ? file.url : (file.path ?? file.url)) }
  const fail = () => setHasFailed(true)
  return (
    <>
      {!isVideo(file.url) ? (
        <Image
          source={source}
          resizeMode="contain"
          loaderProps={WHITE}
          accessibilityLabel={file.name ?? undefined}
          containerStyle={blocks.picture}
          style={styles.picture}
          onLoad={() => setHasFailed(false)}
          onError={fail}
        />
      ) : (
        // Mounting it again loads the video again.
        !hasFailed && (
          <VideoPlayer
            source={source}
            thumbnailUrl={file.thumbnailUrl}
            paused={!isShown}
            onError={fail}
            onChangeControlsVisibility={isShown ? onChangeControlsVisibility : undefined}
          />
        )
      )}
      {hasFailed && (
        <View role="alert" pointerEvents="none" style={styles.failure}>
          <Text style={styles.failureText}>{common.errorOpenFile()}</Text>
        </View>
      )}
    </>
  )
}

type MediaPageProps = Pick<VideoPlayerProps, "onChangeControlsVisibility"> & {
  file: MediaFile
  isShown: boolean
}

/** The fields of a photo or video that the viewer needs. */
export type MediaFile = {
  url?: string | null
  /** The path of the local file. */
  path?: string | null
  /** The signature of an encrypted copy. */
  signature?: string | null
  name?: string | null
  /** A still image of the video. */
  thumbnailUrl?: string | null
}

export type MediaGalleryProps = {
  attachments: readonly MediaFile[]
  /** The index of the initial page. */
  pressedIndex?: number
  hasSaveButton?: boolean
  /** Called with the index of the visible page. Must be a stable function. */
  onChange?: (index: number) => void
  onClose: () => void
}

const WHITE = { color: "#fff" }

const blocks = {
  screen: { flex: 1, width: "100%", height: "100%", backgroundColor: "#000" },
  header: { position: "absolute", top: 0, right: 0, left: 0 },
  picture: { width: "100%", height: "100%" },
  failure: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  failureText: { color: "#fff" },
} satisfies StyleBlocks

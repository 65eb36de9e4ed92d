/*
 * Lays a sign over the still image of a video: a progress placeholder if there is one, otherwise a
 * loader that turns into a play icon. The still reports when it has loaded or failed, and the
 * address remembered at that moment decides between loader and icon. While `loading` is set, the
 * still isn't mounted, so nothing is fetched for it.
 */
import { memo, useState } from "react"
import { StyleSheet, View } from "react-native"
import { Icon, Loader, type StyleBlocks, useStyles } from "@/ui"
import type { ImageAttachmentProps } from "./ImageAttachment"
import { VideoThumbnail } from "./VideoThumbnail"

/** A still image of a video with a play icon. */
export const VideoAttachment = memo(
  ({
    uri,
    thumbnailUrl,
    loading = false,
    blurred,
    showPlaceholder = true,
    progressPlaceholder,
    onError,
    style,
    containerStyle,
  }: ImageAttachmentProps) => {
    const [styles] = useStyles([blocks, { style, containerStyle }])
    const still = thumbnailUrl || uri
    // Storing the address instead of a flag makes the wait restart by itself. After `a` has ended,
    // a change to `b` no longer matches, and the loader returns until `b` has ended too.
    const [ended, setEnded] = useState<typeof still>()
    return (
      <View style={[styles.box, styles.containerStyle]}>
        {!loading && (
          <VideoThumbnail
            uri={uri}
            thumbnailUrl={thumbnailUrl}
            blurred={blurred}
            onLoadEnd={() => setEnded(still)}
            onError={() => {
              // A failure ends the wait as well, otherwise the loader would keep spinning.
              setEnded(still)
              onError?.()
            }}
            style={[styles.still, styles.style]}
          />
        )}
        <View style={styles.sign}>
          {progressPlaceholder ||
            (showPlaceholder &&
              (ended === still ? (
                <View style={styles.play}>
                  <Icon name="play-filled" size={20} noScale color="#fff" />
                </View>
              ) : (
                <Loader color="#fff" />
              )))}
        </View>
      </View>
    )
  },
)

/**
 * `sign` fills the box and is rendered after the still, so it lies on top of it.
 */
const blocks = {
  box: { width: "100%", height: "100%", overflow: "hidden" },
  still: { position: "absolute", width: "100%", height: "100%" },
  sign: { ...StyleSheet.absoluteFill, alignItems: "center", justifyContent: "center" },
  // Makes the white icon visible on a bright picture.
  play: {
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: "center",
    justifyContent: "center",
    backgroundColor: "rgba(0, 0, 0, 0.5)",
  },
} satisfies StyleBlocks

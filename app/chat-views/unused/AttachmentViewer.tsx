/*
 * Opens a full-screen layer as soon as `opened` holds an address and fills it with either a video
 * player or a pager of pictures. The viewer doesn't store whether it is open: dismissing the
 * layer, the header's button, a tap or a swipe down on a picture just call `onClose`, and the
 * owner then has to clear `opened`.
 */
import { useState } from "react"
import { View } from "react-native"
import { common, isVideo } from "@/foundation"
import { Layer } from "@/platform/dialogs"
import { ZoomPager } from "@/platform/gestures"
import { Image, type StyleBlocks, useStyles } from "@/ui"
import { MediaHeader } from "../viewer/MediaHeader"
import { VideoPlayer } from "../viewer/VideoPlayer"

/** Shows a video of a message, or all its pictures, in full screen. */
export const AttachmentViewer = ({ addresses, opened, onClose }: AttachmentViewerProps) => {
  const [styles] = useStyles([blocks])
  // The header comes last so that it lies above the media, and `box-none` lets touches beside its
  // button reach what is below.
  return (
    <Layer isOpen={opened !== undefined} onDismiss={onClose} aria-label={common.attachment()}>
      <View style={styles.screen}>
        {isVideo(opened) ? (
          <VideoPlayer blurred={false} controls={false} source={{ uri: opened }} />
        ) : (
          <Pictures
            addresses={addresses.filter((address) => !isVideo(address))}
            opened={opened}
            onClose={onClose}
          />
        )}
        <View pointerEvents="box-none" style={styles.header}>
          <MediaHeader isVisible isSaving={false} onClose={onClose} />
        </View>
      </View>
    </Layer>
  )
}

type AttachmentViewerProps = {
  addresses: readonly string[]
  /** The address of the attachment that the user pressed. */
  opened?: string
  onClose: () => void
}

/** The pictures of a message. A tap closes the viewer. */
const Pictures = ({ addresses, opened = "", onClose }: AttachmentViewerProps) => {
  const [styles] = useStyles([blocks])
  // The index counts within the pictures only, as videos were filtered out before: of picture,
  // video, picture, the last one has index 1, not 2. `useState` reads it on mount; afterwards only
  // `onChange` moves the pager.
  const [index, setIndex] = useState(addresses.indexOf(opened))
  return (
    <ZoomPager
      count={addresses.length}
      index={index}
      renderPage={(page) => (
        <Image
          source={{ uri: addresses[page] }}
          resizeMode="contain"
          loaderProps={WHITE}
          containerStyle={blocks.picture}
          style={styles.picture}
        />
      )}
      swipeDownThreshold={20}
      onChange={setIndex}
      onSwipeDown={onClose}
      onTap={onClose}
    />
  )
}

/**
 * Kept outside the component so that renders share one object. White stands out on the black
 * screen.
 */
const WHITE = { color: "#fff" }

const blocks = {
  screen: { flex: 1, width: "100%", height: "100%", backgroundColor: "#000" },
  header: { position: "absolute", top: 0, right: 0, left: 0 },
  picture: { width: "100%", height: "100%" },
} satisfies StyleBlocks

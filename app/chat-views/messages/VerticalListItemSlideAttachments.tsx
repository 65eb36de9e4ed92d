/*
 * Shows the pictures of a product in a pager that moves on every five seconds, and opens the
 * current one on a press. Pager and full-screen viewer share one index: the pager updates it while
 * the viewer is closed, and the viewer starts from it and hands back the last picture shown. The
 * pager is drawn only after the first layout, because it needs the measured width.
 */
import { memo, useRef, useState } from "react"
import { Dimensions, type GestureResponderEvent, View } from "react-native"
import { useFileOpener } from "@/data/hooks"
import type { Product } from "@/data/protocol"
import { isMotionReduced } from "@/platform/animations"
import { dismissKeyboard } from "@/platform/keyboard"
import { Pager, type PagerHandle, type StyleBlocks, useStyles } from "@/ui"
import { useInterval } from "@/ui/hooks"
import { isMedia, type TileAttachment, useCopies, VerticalListItemAttachment } from "../attachments"
import { MediaViewer } from "../viewer"

/** The pictures of a product as a slide show. Pressing one opens it in full screen. */
export const VerticalListItemSlideAttachments = memo((props: SlideAttachmentsProps) => {
  const { attachments, messageId, roomId, onLongPressItem } = props
  const [styles] = useStyles([blocks])
  const pictures = useCopies(attachments as readonly TileAttachment[])
  // Starts at the picture marked as main. If none is, `findIndex` gives -1, which `Math.max` turns
  // into 0.
  const [chosen, setIndex] = useState(() =>
    Math.max(
      0,
      attachments.findIndex(({ isMain }) => isMain),
    ),
  )
  // The seller may have removed the last pictures.
  const index = Math.min(chosen, pictures.length - 1)
  const [isViewerOpen, setViewerOpen] = useState(false)
  // Part of the pager's key, together with the number of pictures. If either changes, a new pager
  // is mounted, and it starts at the current index.
  const [width, setWidth] = useState(0)
  const pager = useRef<PagerHandle>(null)
  const openFile = useFileOpener()

  // The slides stand still while the viewer is open, with fewer than two pictures, and if the user
  // prefers reduced motion.
  useInterval(() => pager.current?.showNext(), 5000, {
    enable: !isViewerOpen && pictures.length > 1 && !isMotionReduced(),
    isFocusEffect: true,
  })

  const open = () => {
    dismissKeyboard()
    // The empty object keeps the destructuring from throwing if no picture has this index.
    const { url, path, name, type, signature } = pictures[index] ?? {}
    // An attachment that `isMedia` rejects goes to the file opener instead of the viewer.
    if (url && !isMedia({ url, type })) void openFile({ url, path, name, signature })
    else setViewerOpen(true)
  }
  return (
    <View
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={styles.carousel}
      testID="product_pictures"
    >
      {width > 0 && (
        <Pager
          key={`${pictures.length} ${width}`}
          ref={pager}
          dotsStyle={[blocks.dots, pictures.length < 2 && blocks.noDots]}
          firstIndex={index}
          onChange={isViewerOpen ? undefined : setIndex}
          shownDotStyle={blocks.shownDot}
          width={width}
        >
          {pictures.map((picture) => (
            <VerticalListItemAttachment
              key={picture.url}
              messageId={messageId}
              roomId={roomId}
              onLongPressItem={onLongPressItem}
              attachment={picture}
              borderRadius={0}
              containerStyle={blocks.page}
              isFullWidth
              isShowReloadAttachmentButton={false}
              onPressAttachment={open}
            />
          ))}
        </Pager>
      )}
      <MediaViewer
        attachments={pictures}
        hasSaveButton={false}
        onCloseViewer={(shown) => {
          setIndex(shown)
          setViewerOpen(false)
          // The pager stays mounted behind the viewer, and its key doesn't depend on the index, so
          // it has to be moved to the picture that was shown last.
          pager.current?.scrollToIndex(shown)
        }}
        pressedIndex={index}
        visible={isViewerOpen}
      />
    </View>
  )
})

export type SlideAttachmentsProps = {
  attachments: NonNullable<Product["attachments"]>
  messageId?: string
  roomId?: string
  onLongPressItem?: (press: GestureResponderEvent) => void
}

/** Limits the height in wide desktop windows. */
export const CAROUSEL_HEIGHT = Math.min(Math.round(Dimensions.get("window").width) - 100, 400)

/**
 * The height is computed once, when the module loads, so resizing the window later doesn't change
 * it. A width of 390 gives 290, and from 500 upwards it stays at 400.
 */
const blocks = {
  carousel: { height: CAROUSEL_HEIGHT, overflow: "hidden" },
  page: { width: "100%", height: CAROUSEL_HEIGHT, borderRadius: 0 },
  dots: { position: "absolute", bottom: 8, left: 0, right: 0 },
  noDots: { display: "none" },
  shownDot: { backgroundColor: "#fff" },
} satisfies StyleBlocks

import type { ReactNode } from "react"
import { View } from "react-native"
import { ZoomPager } from "@/platform/gestures"
import { Loader, type StyleBlocks, useStyles } from "@/ui"

/** Pictures and videos side by side, each filling the screen. */
export const MediaGallery = ({
  imageUrls,
  index,
  enableImageZoom,
  renderHeader,
  renderImage,
  onChange,
  onSwipeDown,
  onTap,
}: MediaGalleryProps) => {
  const [styles] = useStyles([blocks])
  return (
    <View style={styles.screen}>
      <ZoomPager
        count={imageUrls.length}
        index={index}
        canZoom={enableImageZoom}
        swipeDownThreshold={20}
        renderPage={(at) => (imageUrls[at]?.loading ? <Loader color="#fff" /> : renderImage(at))}
        {...{ onChange, onSwipeDown, onTap }}
      />
      <View pointerEvents="box-none" style={styles.header}>
        {renderHeader?.(index)}
      </View>
    </View>
  )
}

export type MediaGalleryProps = {
  imageUrls: readonly { url?: string; loading?: boolean }[]
  /** Of the one that is shown. */
  index: number
  enableImageZoom?: boolean
  /** Lies over the top of the shown page. */
  renderHeader?: (index: number) => ReactNode
  renderImage: (index: number) => ReactNode
  onChange?: (index: number) => void
  onSwipeDown?: () => void
  onTap?: () => void
}

const blocks = {
  screen: { flex: 1, width: "100%", height: "100%", backgroundColor: "#000" },
  header: { position: "absolute", top: 0, right: 0, left: 0 },
} satisfies StyleBlocks

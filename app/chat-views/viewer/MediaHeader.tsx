/*
 * Draws a half-transparent bar with a back button and, if `onSave` is given, a save button that a
 * loader replaces while `isSaving` is true. Visibility, progress and the result of a save come in
 * as props, and presses go out through the callbacks. The message about a save is a sibling of the
 * bar and depends on `banner` alone, so it can appear while the bar is hidden.
 */
import { useWindowDimensions, View } from "react-native"
import { common } from "@/foundation"
import { inSeries } from "@/platform/inputs"
import { Icon, Loader, type StyleBlocks, TipMessage, type TypeTipMessage, useStyles } from "@/ui"
import { fadingBlocks } from "./fading"

/** The header over a photo or video, with buttons to go back and to save the file. */
export const MediaHeader = ({ isVisible, isSaving, banner, onClose, onSave }: MediaHeaderProps) => {
  const [styles] = useStyles([blocks])
  // Tells portrait from landscape. At 390 by 844 the first block gets the height of the safe area;
  // at 844 by 390 the comparison is false, and the block has no style.
  const { width, height } = useWindowDimensions()
  return (
    <>
      <View style={[styles.bar, isVisible ? styles.shown : styles.hidden]}>
        <View style={width < height && styles.inset} />
        <View {...inSeries} style={styles.row}>
          <Icon
            name="arrow-back-bold"
            size={20}
            color="#fff"
            onPress={onClose}
            accessibilityLabel={common.goBack()}
          />
          {onSave &&
            (isSaving ? (
              <Loader size="small" color="#fff" />
            ) : (
              <Icon
                name="save"
                size={22}
                color="#fff"
                onPress={onSave}
                accessibilityLabel={common.save()}
              />
            ))}
        </View>
      </View>
      <TipMessage
        isVisible={Boolean(banner)}
        isSlideDown
        type={banner}
        message={common.downloadError()}
        style={blocks.banner}
        textStyle={blocks.tipText}
      />
    </>
  )
}

export type MediaHeaderProps = {
  isVisible: boolean
  isSaving: boolean
  /** The result of the last save. */
  banner?: TypeTipMessage
  onClose: () => void
  /** Without it, there is no save button. */
  onSave?: () => void
}

/**
 * The spread adds `shown` and `hidden`, between which the bar switches. A block of the same name
 * further down would replace them.
 */
const blocks = {
  ...fadingBlocks,
  bar: { backgroundColor: "rgba(0, 0, 0, 0.5)", paddingTop: 20 },
  inset: { height: "env(safe-area-inset-top)" },
  row: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "space-between",
    minHeight: 40,
    paddingHorizontal: 20,
    paddingBottom: 10,
  },
  banner: { backgroundColor: "rgba(142, 142, 147, .5)" },
  tipText: { color: "#fff" },
} satisfies StyleBlocks

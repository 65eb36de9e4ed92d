/*
 * Shows a tab at the right edge that slides in when needed and fades out afterwards. Nothing is
 * rendered until the first time it is visible; from then on the animated view stays mounted and
 * only its animation changes. A title switches the tab to the primary colour and makes the icon
 * smaller.
 */
import { memo, useRef } from "react"
import { SCALE } from "@/foundation"
import { AnimatedView } from "../animations"
import { Icon } from "../icons"
import { type StyleBlocks, useStyles } from "../theme"
import { Text } from "./Text"
import { TouchableOpacity, type TouchableOpacityProps } from "./Touchable"

/**
 * A button that scrolls to the end of a long list. The `title` can say how many items are there.
 */
export const ButtonScrollTo = memo(
  ({ title, onPress, isVisible = false, ...rest }: ButtonScrollToProps) => {
    const [styles] = useStyles([blocks])
    const wasVisible = useRef(false)
    // Once true, this stays true. Without it, the fade-out would play on the first render of a
    // button that was never shown, and returning null whenever it is hidden would cut the fade-out
    // short.
    wasVisible.current ||= isVisible
    if (!wasVisible.current) return null
    // Dividing the icon size by SCALE keeps it in step with GROWTH: at a SCALE of 1.5, GROWTH is
    // 1.25 and the icon without a title gets 24 × 1.25 / 1.5 = 20.
    return (
      <AnimatedView
        animation={isVisible ? "fadeInUp" : "fadeOutDown"}
        duration={300}
        style={styles.place}
      >
        <TouchableOpacity {...rest} onPress={onPress} style={[styles.tab, title && styles.titled]}>
          {title && <Text style={styles.title}>{title}</Text>}
          <Icon
            name="arrow-double-down"
            size={((title ? 16 : 24) * GROWTH) / SCALE}
            color={title ? "#fff" : "$secondaryColor"}
          />
        </TouchableOpacity>
      </AnimatedView>
    )
  },
)

export type ButtonScrollToProps = Pick<
  TouchableOpacityProps,
  "onPress" | "accessibilityLabel" | "testID"
> & {
  title?: string
  isVisible?: boolean
}

/** Limits the growth with the text size: the button covers the last lines of the list. */
const GROWTH = Math.min(SCALE, 1.25)

/**
 * The radius is half the height, so the left end is a half circle. The right corners stay square
 * against the edge.
 */
const blocks = {
  place: { position: "absolute", right: 0, bottom: 28 },
  tab: {
    flexDirection: "row",
    alignItems: "center",
    justifyContent: "center",
    gap: 4,
    minWidth: 50 * GROWTH,
    height: 44 * GROWTH,
    paddingHorizontal: 10,
    borderTopLeftRadius: 22 * GROWTH,
    borderBottomLeftRadius: 22 * GROWTH,
    backgroundColor: "$neutralLightestColor",
    shadowColor: "rgba(17, 26, 33, 0.25)",
    shadowOffset: { width: 0, height: 1 },
    shadowRadius: 2,
  },
  titled: { backgroundColor: "$primaryColor" },
  title: { color: "#fff", fontSize: "$smallFontSize", fontWeight: "600", textAlign: "center" },
} satisfies StyleBlocks

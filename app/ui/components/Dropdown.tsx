/*
 * Draws a panel that is attached to one edge of its parent and rounded on the side that points
 * away from it. `direction` decides the corners, the shadow and the anchor together, while
 * `isFixed` drops only the absolute position. The styles of the caller come last in each list, so
 * they win.
 */
import type { PropsWithChildren } from "react"
import { View, type ViewProps } from "react-native"
import { type StyleBlocks, type StyleOverride, useStyles } from "../theme"

/** A panel above or below its parent view. */
export const Dropdown = ({
  isVisible = false,
  isFixed = false,
  direction = "top",
  containerStyle,
  contentStyle,
  children,
  ...rest
}: DropdownProps) => {
  const [styles] = useStyles([blocks, { containerStyle, contentStyle }])
  // Must stay below `useStyles`, because hooks have to run on each render. Hiding the panel
  // unmounts its children, which lose their state.
  if (!isVisible) return null
  const isAbove = direction === "top"
  // Both views need the corners: the outer one shapes the shadow, the inner one clips the content.
  const corners = isAbove ? styles.topCorners : styles.bottomCorners
  return (
    <View
      {...rest}
      style={[
        corners,
        isAbove ? styles.shadowAbove : styles.shadowBelow,
        !isFixed && [styles.floating, isAbove ? styles.above : styles.below],
        styles.containerStyle,
      ]}
    >
      <View style={[corners, styles.contentStyle]}>{children}</View>
    </View>
  )
}

export type DropdownProps = PropsWithChildren<
  Pick<ViewProps, "testID" | "accessibilityLabel"> & {
    isVisible?: boolean
    /** Takes space in the layout instead of floating over the neighbours. */
    isFixed?: boolean
    direction?: "top" | "bottom"
    containerStyle?: StyleOverride
    contentStyle?: StyleOverride
  }
>

const blocks = {
  topCorners: { borderTopLeftRadius: 10, borderTopRightRadius: 10 },
  bottomCorners: { borderBottomLeftRadius: 10, borderBottomRightRadius: 10 },
  shadowAbove: { boxShadow: "0 -3px 6px rgba(0, 0, 0, .12)" },
  shadowBelow: { boxShadow: "0 3px 6px rgba(0, 0, 0, .12)" },
  floating: { position: "absolute", right: 0, left: 0, zIndex: 1 },
  above: { bottom: "100%" },
  below: { top: "100%" },
  contentStyle: { overflow: "hidden", backgroundColor: "#fff" },
} satisfies StyleBlocks

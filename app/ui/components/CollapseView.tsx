import { type ReactNode, useEffect, useState } from "react"
import { type StyleProp, View, type ViewStyle } from "react-native"
import { type StyleBlocks, useStyles } from "../theme"
import { TouchableHighlight } from "./Touchable"

/**
 * A header that shows and hides the content below it. With `isExpanded`, the parent controls the
 * state.
 */
export const CollapseView = ({
  parent,
  children,
  isExpanded,
  onToggle,
  parentStyle,
  force = false,
}: CollapseViewProps) => {
  const [styles] = useStyles([blocks])
  const [isOpen, setOpen] = useState(isExpanded ?? false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `force` resets the state
  useEffect(() => setOpen(isExpanded ?? false), [isExpanded, force])

  const toggle = () => {
    if (isExpanded === undefined) setOpen(!isOpen)
    onToggle?.(!isOpen)
  }
  return (
    <>
      <TouchableHighlight
        {...fadingLate}
        aria-expanded={isOpen}
        onPress={toggle}
        style={parentStyle}
      >
        {parent}
      </TouchableHighlight>
      <View style={[styles.closed, isOpen && styles.open]}>
        <View style={styles.content}>{children}</View>
      </View>
    </>
  )
}

export type CollapseViewProps = {
  /** The content of the header. */
  parent: ReactNode
  children?: ReactNode
  isExpanded?: boolean
  /** Called with the new state. */
  onToggle?: (isOpen: boolean) => void
  parentStyle?: StyleProp<ViewStyle>
  force?: boolean
}

/** Delay the strong fade, so that the title doesn't flash when the user only scrolls over it. */
const fadingLate = { activeOpacity: 0.1, delayPressIn: 130 }

const blocks = {
  // Animating the grid row from 0fr to 1fr works for content of any height.
  closed: {
    display: "grid",
    gridTemplateRows: "0fr",
    visibility: "hidden",
    transitionProperty: "grid-template-rows, visibility",
    transitionDuration: "300ms",
    transitionTimingFunction: "ease-in-out",
  },
  open: { gridTemplateRows: "1fr", visibility: "visible" },
  // With "hidden", the browser could scroll it during the animation, and a click would miss its row.
  content: { minHeight: 0, overflow: "clip" },
} satisfies StyleBlocks

import { type ReactNode, useEffect, useState } from "react"
import { type StyleProp, View, type ViewStyle } from "react-native"
import { type StyleBlocks, useStyles } from "../theme"
import { TouchableHighlight } from "./Touchable"

/** A header that opens and closes what is below it. With `isExpanded`, its owner decides. */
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: `force` asks for the owner's state anew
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
  /** The header. */
  parent: ReactNode
  children?: ReactNode
  isExpanded?: boolean
  /** Gets the state that the press asks for. */
  onToggle?: (isOpen: boolean) => void
  parentStyle?: StyleProp<ViewStyle>
  force?: boolean
}

/** The title nearly vanishes, which it must not when a finger only scrolls over it. */
const fadingLate = { activeOpacity: 0.1, delayPressIn: 130 }

const blocks = {
  // A row of no height grows to that of its content, whatever that is.
  closed: {
    display: "grid",
    gridTemplateRows: "0fr",
    visibility: "hidden",
    transitionProperty: "grid-template-rows, visibility",
    transitionDuration: "300ms",
    transitionTimingFunction: "ease-in-out",
  },
  open: { gridTemplateRows: "1fr", visibility: "visible" },
  content: { minHeight: 0, overflow: "hidden" },
} satisfies StyleBlocks

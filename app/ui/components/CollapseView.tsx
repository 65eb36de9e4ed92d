import { type ReactNode, useEffect, useState } from "react"
import type { StyleProp, ViewStyle } from "react-native"
import { Collapse } from "./Collapse"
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
  hasToggle = false,
  force = false,
}: CollapseViewProps) => {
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
        activeOpacity={0.1}
        {...(hasToggle ? { role: "none", tabIndex: -1 } : { "aria-expanded": isOpen })}
        onPress={toggle}
        style={parentStyle}
      >
        {parent}
      </TouchableHighlight>
      <Collapse isOpen={isOpen}>{children}</Collapse>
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
  /**
   * The header contains several buttons, of which one shows and hides the content. It needs no
   * handler, because the whole header reacts to presses.
   */
  hasToggle?: boolean
  force?: boolean
}

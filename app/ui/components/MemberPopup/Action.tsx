/*
 * Turns the description of an action into a pressable row. The type of `title` decides between a
 * labelled button and a neutral container for elements. A press runs through one handler, which
 * may close the popup before it calls the action's own `onPress`.
 */
import type { ReactNode } from "react"
import type { GestureResponderEvent } from "react-native"
import { SCALE } from "@/foundation"
import { type StyleBlocks, type StyleOverride, useStyles } from "../../theme"
import { Text } from "../Text"
import { TouchableHighlight, type TouchableHighlightProps } from "../Touchable"

/** A row of the popup. If `title` isn't a string, its elements handle presses themselves. */
export const Action = ({ title, isClosed = false, touchableProps = {}, onClose }: ActionProps) => {
  // `style` and `onPress` are taken out because both are combined with the row's own. What stays
  // in `rest` overrides the default role and tab index, so a row with an element as its title can
  // still be a button.
  const { style, onPress, ...rest } = touchableProps
  const [styles] = useStyles([blocks, { row: style }])
  const isText = typeof title === "string"
  const press = (event: GestureResponderEvent) => {
    if (isClosed) onClose?.()
    onPress?.(event)
  }
  return (
    <TouchableHighlight
      role={isText ? "button" : "none"}
      tabIndex={isText || onPress ? 0 : -1}
      {...rest}
      onPress={press}
      style={styles.row}
    >
      {isText ? <Text style={styles.title}>{title}</Text> : title}
    </TouchableHighlight>
  )
}

export type ActionProps = {
  title?: ReactNode
  /** Closes the popup before the action runs. */
  isClosed?: boolean
  touchableProps?: Omit<TouchableHighlightProps, "style" | "children"> & { style?: StyleOverride }
  /** Set by the popup. */
  onClose?: () => void
}

const blocks = {
  row: {
    justifyContent: "center",
    minHeight: 44 * SCALE,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  title: { color: "$darkColor", fontSize: "$middleFontSize", lineHeight: 21 },
} satisfies StyleBlocks

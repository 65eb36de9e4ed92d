import { memo } from "react"
import type { ViewStyle } from "react-native"
import { Touchable, type TouchableProps } from "./Touchable"

/** Darkens its background while pressed. Use it for rows and other views with a background. */
export const TouchableHighlight = memo(
  ({
    activeOpacity = 0.85,
    underlayColor = "rgba(0, 0, 0, .03)",
    ...rest
  }: TouchableHighlightProps) => (
    <Touchable {...rest} pressedStyle={{ ...covered(underlayColor), opacity: activeOpacity }} />
  ),
)

export type TouchableHighlightProps = TouchableProps & {
  activeOpacity?: number
  /** Drawn over the background while pressed. */
  underlayColor?: string
}

/** A gradient of one colour lies above the background colour and below the content. */
const covered = (color: string): ViewStyle =>
  ({ backgroundImage: `linear-gradient(${color}, ${color})` }) as ViewStyle

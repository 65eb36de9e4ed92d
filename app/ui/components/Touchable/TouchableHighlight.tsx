import { memo } from "react"
import type { ViewStyle } from "react-native"
import { Touchable, type TouchableProps } from "./Touchable"

/** Darkens its ground while pressed. For rows and everything else that has one. */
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
  /** Laid over the ground while pressed. */
  underlayColor?: string
}

/** Above the colour of the ground, which stays, and below the content. */
const covered = (color: string): ViewStyle =>
  ({ backgroundImage: `linear-gradient(${color}, ${color})` }) as ViewStyle

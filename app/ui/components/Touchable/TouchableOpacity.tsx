import { memo } from "react"
import { Touchable, type TouchableProps } from "./Touchable"

/** Fades while pressed. Use it for icons and texts without a background. */
export const TouchableOpacity = memo(({ activeOpacity = 0.4, ...rest }: TouchableOpacityProps) => (
  <Touchable {...rest} pressedStyle={{ opacity: activeOpacity }} />
))

export type TouchableOpacityProps = TouchableProps & { activeOpacity?: number }

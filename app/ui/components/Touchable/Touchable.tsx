import { type ReactNode, type Ref, useCallback } from "react"
import {
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  type StyleProp,
  type View,
  type ViewStyle,
} from "react-native"
import { hapticTrigger } from "@/foundation"
import { createStyle } from "../../theme/styles"

export type TouchableProps = Omit<PressableProps, "children" | "style"> & {
  children?: ReactNode
  style?: StyleProp<ViewStyle>
  ref?: Ref<View>
}

/** The base of all pressable components. `pressedStyle` is applied without a delay. */
export const Touchable = ({
  accessibilityRole = "button",
  role = accessibilityRole as TouchableProps["role"],
  onLongPress,
  pressedStyle,
  style,
  ref,
  ...rest
}: TouchableProps & { pressedStyle: ViewStyle }) => {
  const setElement = useCallback(
    (view: View | null) => {
      setRole(view, role)
      if (typeof ref === "function") return ref(view)
      if (ref) ref.current = view
    },
    [role, ref],
  )
  return (
    <Pressable
      {...rest}
      ref={setElement}
      onLongPress={onLongPress && ((event) => longPress(event, onLongPress))}
      style={({ pressed }) => [released, style, pressed && [withoutTransition, pressedStyle]]}
    />
  )
}

/**
 * Sets the role as an attribute. As a prop, the role "button" would render a `<button>`, and
 * browsers don't allow the nested buttons that pressable rows contain.
 */
const setRole = (view: View | null, role: TouchableProps["role"]) => {
  const element = view as unknown as Element | null
  if (role && role !== "none") element?.setAttribute("role", role)
  else element?.removeAttribute("role")
}

const longPress = (
  event: GestureResponderEvent,
  onLongPress: (event: GestureResponderEvent) => void,
) => {
  hapticTrigger()
  onLongPress(event)
}

const released = createStyle({
  userSelect: "none",
  transitionProperty: "opacity",
  transitionDuration: "150ms",
})
const withoutTransition = createStyle({ transitionDuration: "0s" })

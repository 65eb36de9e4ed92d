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

/** What everything that can be pressed has in common. `pressedStyle` answers the finger at once. */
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
      {...answeringAtOnce}
      {...rest}
      ref={setElement}
      onLongPress={onLongPress && ((event) => longPress(event, onLongPress))}
      style={({ pressed }) => [released, style, pressed && [atOnce, pressedStyle]]}
    />
  )
}

/**
 * As a property, the role would make a `<button>`. Browsers forbid buttons inside buttons, but rows
 * that can be pressed hold others.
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

/** The browser's elements take a delay by this name, which the types don't know. */
const answeringAtOnce = { delayPressIn: 0 }

const released = createStyle({
  userSelect: "none",
  transitionProperty: "opacity",
  transitionDuration: "150ms",
})
const atOnce = createStyle({ transitionDuration: "0s" })

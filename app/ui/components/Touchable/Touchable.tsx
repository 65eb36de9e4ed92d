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
import { getPressedElement, ignoreHastyPresses, showWaiting } from "@/platform/inputs"
import { createStyle } from "../../theme/styles"

export type TouchableProps = Omit<PressableProps, "children" | "style" | "onPress"> & {
  /** If it returns a promise, the element is pale until this ends. */
  onPress?: ((event: GestureResponderEvent) => unknown) | null
  children?: ReactNode
  style?: StyleProp<ViewStyle>
  ref?: Ref<View>
  /**
   * Ignores presses until the element has been in the same place for half a second. Set it for
   * everything that pays, publishes or deletes.
   */
  isGuarded?: boolean
}

/** The base of all pressable components. `pressedStyle` is applied without a delay. */
export const Touchable = ({
  accessibilityRole = "button",
  role = accessibilityRole as TouchableProps["role"],
  onPress,
  onLongPress,
  pressedStyle,
  style,
  ref,
  isGuarded = false,
  ...rest
}: TouchableProps & { pressedStyle: ViewStyle }) => {
  const setElement = useCallback(
    (view: View | null) => {
      setRole(view, role)
      if (isGuarded && view) {
        const unguard = ignoreHastyPresses(view as unknown as Element)
        const release = passTo(ref, view)
        return () => {
          unguard()
          if (release) release()
          else passTo(ref, null)
        }
      }
      return passTo(ref, view)
    },
    [role, ref, isGuarded],
  )
  return (
    <Pressable
      {...rest}
      ref={setElement}
      onPress={onPress && ((event) => showWaiting(getPressedElement(event), onPress(event)))}
      onLongPress={onLongPress && ((event) => longPress(event, onLongPress))}
      style={({ pressed }) => [released, style, pressed && [withoutTransition, pressedStyle]]}
    />
  )
}

/** Returns the function that React should call when the element is removed, if `ref` has one. */
const passTo = (ref: Ref<View> | undefined, view: View | null) => {
  if (typeof ref === "function") return ref(view)
  if (ref) ref.current = view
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

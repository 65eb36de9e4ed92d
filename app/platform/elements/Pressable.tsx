import { type DOMAttributes, useEffect, useRef, useState } from "react"
import type { PressableProps } from "react-native"
import { StyleSheet } from "react-native-web"
import PressResponder, {
  type PressResponderConfig,
} from "react-native-web/dist/modules/usePressEvents/PressResponder.js"
import { takeTouches } from "./takeTouches"
import { View } from "./View"

/**
 * Reacts to presses by touch, mouse and keyboard. It only begins to follow them when it is touched
 * or a key is pressed, because most rows of a list never are.
 */
export const Pressable = ({
  children,
  style,
  disabled,
  delayLongPress,
  onLongPress,
  onPress,
  onPressIn,
  onPressOut,
  tabIndex = disabled ? -1 : 0,
  hitSlop: _,
  onTouchStart,
  onMouseDown,
  onContextMenu,
  onKeyDown,
  ...rest
}: PressableProps & MouseAndKeyboard) => {
  const [pressed, setPressed] = useState(false)
  const press = useRef<{ responder: PressResponder; stop?: () => void; start?: Point }>(undefined)
  const config = {
    delayPressStart: 0,
    disabled,
    delayLongPress,
    onLongPress,
    onPress,
    onPressChange: setPressed,
    onPressStart: onPressIn,
    onPressEnd: onPressOut,
    // While a press is delayed, the responder itself doesn't follow the movements of the finger.
    onPressMove: ({ nativeEvent }) => {
      const { responder, start } = press.current ?? {}
      if (start && distanceOf(start, nativeEvent) > TOLERANCE) responder?.reset()
    },
  } as PressResponderConfig
  press.current?.responder.configure(config)

  const follow = () => {
    press.current ??= { responder: new PressResponder(config) }
    return press.current.responder.getEventHandlers()
  }
  /** `finger` is undefined for the mouse. */
  const takeTouch = (element: HTMLElement, finger?: Point) => {
    const handlers = follow()
    press.current!.start = finger
    press.current!.responder.configure(finger ? { ...config, ...inTime(delayLongPress) } : config)
    press.current!.stop ??= takeTouches(element, handlers as object)
  }
  useEffect(
    () => () => {
      press.current?.stop?.()
      press.current?.responder.reset()
      press.current = undefined
    },
    [],
  )
  const events: MouseAndKeyboard & Pick<PressableProps, "onTouchStart"> = {
    onTouchStart: (event) => {
      takeTouch(event.currentTarget as unknown as HTMLElement, pointOf(event.nativeEvent))
      onTouchStart?.(event)
    },
    onMouseDown: (event) => {
      takeTouch(event.currentTarget)
      onMouseDown?.(event)
    },
    onClick: (event) => follow().onClick(event),
    onContextMenu: (event) => {
      follow().onContextMenu(event)
      onContextMenu?.(event)
    },
    onKeyDown: (event) => {
      follow().onKeyDown(event)
      onKeyDown?.(event)
    },
  }
  const state = { pressed }
  return (
    <View
      {...rest}
      {...events}
      tabIndex={tabIndex}
      aria-disabled={disabled ?? rest["aria-disabled"]}
      style={[
        disabled ? styles.disabled : styles.enabled,
        typeof style === "function" ? style(state) : style,
      ]}
    >
      {typeof children === "function" ? children(state) : children}
    </View>
  )
}

/**
 * An element only looks pressed when the finger rests on it, because the finger may be about to
 * scroll. After a quick tap, it looks pressed for a moment.
 */
const inTime = (delayLongPress?: number | null) => ({
  delayPressStart: RESTING,
  delayPressEnd: 60,
  // Counts from the end of the other delay.
  delayLongPress: Math.max(0, (delayLongPress ?? 450) - RESTING),
})

/** In ms. */
const RESTING = 130

type Point = { pageX: number; pageY: number }

type Touches = Point & { touches: readonly Point[] }

const pointOf = ({ touches, pageX, pageY }: Touches): Point => touches[0] ?? { pageX, pageY }

const distanceOf = (start: Point, event: Touches): number => {
  const { pageX, pageY } = pointOf(event)
  return Math.hypot(pageX - start.pageX, pageY - start.pageY)
}

/** In points. A resting finger moves a little. */
const TOLERANCE = 10

type MouseAndKeyboard = Pick<
  DOMAttributes<HTMLElement>,
  "onClick" | "onContextMenu" | "onKeyDown" | "onMouseDown"
>

const styles = StyleSheet.create({
  enabled: { cursor: "pointer", touchAction: "manipulation" } as object,
  disabled: { pointerEvents: "box-none" },
})

import type { GestureResponderEvent } from "react-native"

export type PressPoint = { pageX: number; pageY: number }

/** Whether an element was pressed with a key. */
export const isKeyPress = (event: GestureResponderEvent): boolean =>
  // For keys, react-native-web passes on the browser's own event, which lacks this field.
  !event.nativeEvent

/**
 * Whether this is the second tap of a double tap. The first one has opened or closed a screen at the
 * time `since`, so the second one hits what is now in the same place.
 */
export const isSecondTap = (event: GestureResponderEvent, since: number): boolean => {
  const tap = isKeyPress(event) ? undefined : (event.nativeEvent as unknown as PointerEvent)
  return tap?.pointerType === "touch" && tap.timeStamp < since + DOUBLE_TAP
}

/** In ms. */
const DOUBLE_TAP = 250

/**
 * The position of a press on the page. For a press by keyboard, the centre of the pressed element.
 */
export const getPressPoint = (event: GestureResponderEvent): PressPoint => {
  if (isKeyPress(event)) return middleOf(event.target)
  const { pageX, pageY } = event.nativeEvent
  return pageX || pageY ? { pageX, pageY } : middleOf(event.currentTarget)
}

const middleOf = (target: GestureResponderEvent["target"]): PressPoint => {
  const { left, top, width, height } = (target as unknown as Element).getBoundingClientRect()
  return { pageX: left + width / 2, pageY: top + height / 2 }
}

import type { GestureResponderEvent } from "react-native"

export type PressPoint = { pageX: number; pageY: number }

/** Whether an element was pressed with a key. */
export const isKeyPress = (event: GestureResponderEvent): boolean =>
  // For keys, react-native-web passes on the browser's own event, which lacks this field.
  !event.nativeEvent

export const getPressedElement = (event: GestureResponderEvent): Element =>
  (isKeyPress(event) ? event.target : event.currentTarget) as unknown as Element

/**
 * The position of a press on the page. For a press by keyboard, the centre of the pressed element.
 */
export const getPressPoint = (event: GestureResponderEvent): PressPoint => {
  const { pageX, pageY } = event.nativeEvent ?? {}
  if (pageX || pageY) return { pageX, pageY }
  const { left, top, width, height } = getPressedElement(event).getBoundingClientRect()
  return { pageX: left + width / 2, pageY: top + height / 2 }
}

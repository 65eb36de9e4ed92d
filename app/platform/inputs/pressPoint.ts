import type { GestureResponderEvent } from "react-native"

export type PressPoint = { pageX: number; pageY: number }

/** Where on the page the user pressed. A press by the keyboard counts in the middle of its target. */
export const getPressPoint = ({
  nativeEvent,
  currentTarget,
}: GestureResponderEvent): PressPoint => {
  const { pageX, pageY } = nativeEvent
  if (pageX || pageY) return { pageX, pageY }
  const { left, top, width, height } = (currentTarget as unknown as Element).getBoundingClientRect()
  return { pageX: left + width / 2, pageY: top + height / 2 }
}

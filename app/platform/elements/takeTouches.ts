import type { GestureResponderHandlers } from "react-native"
import {
  addNode,
  attachListeners,
  removeNode,
} from "react-native-web/dist/modules/useResponderEvents/ResponderSystem.js"

/**
 * Sends the touches of an element to these handlers, until the returned function is called. Call it
 * when the element is touched for the first time, in `onTouchStart` and `onMouseDown`: the handlers
 * take part in this touch already.
 */
export const takeTouches = (element: unknown, handlers: GestureResponderHandlers): (() => void) => {
  const id = nextId--
  attachListeners()
  addNode(id, element as HTMLElement, handlers as object)
  return () => removeNode(id)
}

/** Negative, because react-native-web gives its own elements positive ids. */
let nextId = -1

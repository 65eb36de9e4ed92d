import type { TextInputKeyPressEvent } from "react-native"

/**
 * Handles the key that sends the message: Enter on a computer. Shift+Enter and on-screen keyboards
 * insert a line break, and input methods use Enter to choose a word.
 */
export const onSendKey = (send: () => void) => (event: TextInputKeyPressEvent) => {
  const { key, shiftKey, isComposing, keyCode, repeat } =
    event.nativeEvent as unknown as KeyboardEvent
  if (key !== "Enter" || shiftKey || isComposing || keyCode === COMPOSING) return
  if (!matchMedia("(hover: hover) and (pointer: fine)").matches) return
  event.preventDefault()
  // While the user holds the key, it repeats. That must not send the draft that appears next.
  if (!repeat) send()
}

/**
 * The key code during text composition. Some browsers end the composition just before the key
 * event.
 */
const COMPOSING = 229

import type { TextInputKeyPressEvent } from "react-native"

/**
 * Whether a key press sends the message: Enter on a computer. Shift+Enter and on-screen keyboards
 * insert a line break, and input methods use Enter to choose a word.
 */
export const isSendKey = ({ nativeEvent }: TextInputKeyPressEvent): boolean => {
  const { key, shiftKey, isComposing, keyCode } = nativeEvent as unknown as KeyboardEvent
  if (key !== "Enter" || shiftKey || isComposing || keyCode === COMPOSING) return false
  return matchMedia("(hover: hover) and (pointer: fine)").matches
}

/**
 * The key code during text composition. Some browsers end the composition just before the key
 * event.
 */
const COMPOSING = 229

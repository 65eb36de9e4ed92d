import type { TextInputKeyPressEvent } from "react-native"

/**
 * Whether a key sends what is written: Enter, on a computer. With Shift it breaks the line, as it
 * always does on keyboards on the screen; to input methods it means that a word is chosen.
 */
export const isSendKey = ({ nativeEvent }: TextInputKeyPressEvent): boolean => {
  const { key, shiftKey, isComposing, keyCode } = nativeEvent as unknown as KeyboardEvent
  if (key !== "Enter" || shiftKey || isComposing || keyCode === COMPOSING) return false
  return matchMedia("(hover: hover) and (pointer: fine)").matches
}

/** Some browsers end the composition just before they tell of the key. */
const COMPOSING = 229

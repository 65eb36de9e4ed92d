export { focusFirstError, focusNearest, keepFocus, listAround } from "./keepFocus"
export {
  dismissKeyboard,
  getKeyboardState,
  isWriting,
  type KeyboardState,
  onKeyboardChange,
  opensKeyboard,
} from "./onScreenKeyboard"
export { showFocusedField } from "./showFocusedField"
export { useUncoveredField } from "./useUncoveredField"

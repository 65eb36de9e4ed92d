export { focusFirstError, focusNearest, keepFocus, listAround } from "./keepFocus"
export { markKeyboardUse } from "./markKeyboardUse"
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

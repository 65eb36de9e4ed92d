export {
  dismissKeyboard,
  getKeyboardState,
  type KeyboardState,
  onKeyboardChange,
  opensKeyboard,
} from "./onScreenKeyboard"
export { showFocusedField } from "./showFocusedField"
export { useUncoveredField } from "./useUncoveredField"

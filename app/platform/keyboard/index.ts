export {
  dismissKeyboard,
  getKeyboardState,
  type KeyboardState,
  onKeyboardChange,
  opensKeyboard,
} from "./onScreenKeyboard"
export { showFocusedField } from "./showFocusedField"
export { useCoveredHeight } from "./useCoveredHeight"
export { useUncoveredField } from "./useUncoveredField"

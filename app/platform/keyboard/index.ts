export {
  dismissKeyboard,
  getKeyboardState,
  type KeyboardState,
  onKeyboardChange,
} from "./onScreenKeyboard"
export { useCoveredHeight } from "./useCoveredHeight"

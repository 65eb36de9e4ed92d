export { guardPresses, ignoreHastyPresses, setTimeAtRest } from "./ignoreHastyPresses"
export { ignoreTaps } from "./ignoreTaps"
export { Picker, type PickerItem, type PickerProps } from "./Picker"
export {
  getPressedElement,
  getPressPoint,
  isKeyPress,
  isSecondTap,
  type PressPoint,
} from "./pressPoint"
export { Slider, type SliderProps } from "./Slider"
export { onSendKey } from "./sendKey"
export { showWaiting } from "./showWaiting"
export { getCaret, keepingFocus, placeCaret, selectText, setCaret, setText } from "./textFields"
export { watchPresses } from "./watchPresses"

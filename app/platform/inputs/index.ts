export { Picker, type PickerItem, type PickerProps } from "./Picker"
export { getPressPoint, type PressPoint } from "./pressPoint"
export { Slider, type SliderProps } from "./Slider"
export { getCaret, keepingFocus, placeCaret, setCaret, setText } from "./textFields"

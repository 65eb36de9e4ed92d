export { Picker, type PickerItem, type PickerProps } from "./Picker"
export { getCaret, keepingFocus, placeCaret, setCaret, setText } from "./textFields"

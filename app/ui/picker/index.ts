export { PickerScreen, type PickerScreenProps, type PickerSection } from "./PickerScreen"
export { useSelection } from "./useSelection"

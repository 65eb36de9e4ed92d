export { InputPhone, type InputPhoneProps, InputPhoneViewTypes } from "./InputPhone"
export type { PhoneInputValue } from "./phoneValue"

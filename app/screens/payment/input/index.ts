export { type AmountEntry, InputField } from "./InputField"

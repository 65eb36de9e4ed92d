export { InputTypeMessage, type InputTypeMessageProps } from "./InputTypeMessage"
export { InputTypeMessageAll, type InputTypeMessageAllProps } from "./InputTypeMessageAll"
export { icons } from "./icons"

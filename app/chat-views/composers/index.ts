export { ActionBar } from "./ActionBar"
export { InputTypeMessage, type InputTypeMessageProps } from "./InputTypeMessage"
export { InputTypeMessageAll, type InputTypeMessageAllProps } from "./InputTypeMessageAll"
export { type ActionIcon, icons } from "./icons"

export { ActionBar } from "./ActionBar"
// No screen uses these two composers yet. The room chat has its own.
export { InputTypeMessage, type InputTypeMessageProps } from "./InputTypeMessage"
export { InputTypeMessageAll, type InputTypeMessageAllProps } from "./InputTypeMessageAll"
export { type ActionIcon, icons } from "./icons"

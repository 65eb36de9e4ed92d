export { ActionBar } from "./ActionBar"
export { type ActionIcon, icons } from "./icons"

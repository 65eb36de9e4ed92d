export { Messages } from "./Messages"
export { ActionsMultiSelect } from "./selection/ActionsMultiSelect"
export type { MessagesHandle, TipOfList } from "./types"

export { Messages } from "./Messages"
export { ActionsMultiSelect } from "./selection/ActionsMultiSelect"
export type { MessagesHandle } from "./types"

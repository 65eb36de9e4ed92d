export { Messages } from "./Messages"
export type { ActionsMultiSelectProps, ListTopic, MessagesHandle, MessagesProps } from "./types"

export type { ActionsMultiSelectProps, ListTopic, MessagesHandle, MessagesProps } from "./types"

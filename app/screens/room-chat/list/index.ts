export type {
  ActionsMultiSelectProps,
  ListTopic,
  MessagesHandle,
  MessagesProps,
  TipOfList,
} from "./types"

export { Messages } from "./Messages"
export type {
  ActionsMultiSelectProps,
  ListTopic,
  MessagesHandle,
  MessagesProps,
  TipOfList,
} from "./types"

export { Messages } from "./Messages"
export { ActionsMultiSelect } from "./selection/ActionsMultiSelect"
export type {
  ActionsMultiSelectProps,
  ListTopic,
  MessagesHandle,
  MessagesProps,
  TipOfList,
} from "./types"

import { combineClasses } from "@/foundation"
import { MessageActions } from "./MessageActions"
import { MessageEvents } from "./MessageEvents"
import { MessageQueries } from "./MessageQueries"
import { MessageSynchronisation } from "./MessageSynchronisation"

/** Reading, sending and changing messages. */
export const MessagesMethods = combineClasses([
  MessageQueries,
  MessageSynchronisation,
  MessageActions,
  MessageEvents,
])

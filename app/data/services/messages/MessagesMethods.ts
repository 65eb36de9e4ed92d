import { combineClasses } from "@/foundation"
import { MessageActions } from "./MessageActions"
import { MessageEvents } from "./MessageEvents"
import { MessageQueries } from "./MessageQueries"
import { MessageSynchronisation } from "./MessageSynchronisation"

/** Reading, fetching, deleting and moving messages. For sending them, see `SendingMethods`. */
export const MessagesMethods = combineClasses([
  MessageQueries,
  MessageSynchronisation,
  MessageActions,
  MessageEvents,
])

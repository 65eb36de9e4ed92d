import { applyMixins } from "@/foundation"
import { MessageActions } from "./MessageActions"
import { MessageEvents } from "./MessageEvents"
import { MessageQueries } from "./MessageQueries"
import { MessageSynchronisation } from "./MessageSynchronisation"

/** All that happens to messages. */
export class MessagesMethods {}

export interface MessagesMethods
  extends MessageQueries,
    MessageSynchronisation,
    MessageActions,
    MessageEvents {}

applyMixins(MessagesMethods, [
  MessageQueries,
  MessageSynchronisation,
  MessageActions,
  MessageEvents,
])

import type { Message } from "@/data/protocol"
import { MessageState } from "@/foundation"

/*
 * What a message can be going through, and how this is stored. A message has a `uuid` as soon as the
 * service has sent it to this device. `untold` names a change or deletion by the viewer that the
 * service may not know yet.
 *
 * | situation                                          | state          | uuid | untold   |
 * | -------------------------------------------------- | -------------- | ---- | -------- |
 * | the viewer is writing it                           | DRAFT          |      |          |
 * | waits for the network or for its uploads           | SENDING        |      | (change) |
 * | was sent, but there is no answer yet               | PROCESSING     |      | (change) |
 * | could not be sent                                  | FAILED         |      | (change) |
 * | the viewer has deleted it before it was sent       | REMOVED        |      | deletion |
 * | was sent or received                               | NEW, EDITED    | yes  |          |
 * | the viewer has edited it, without an answer yet    | PROCESSING     | yes  | change   |
 * | the viewer has deleted it, without an answer yet   | REMOVED        | yes  | deletion |
 * | was deleted, or moved to another topic             | REMOVED, MOVED | yes  |          |
 *
 * (change): usually empty. It is only set if the viewer has changed the message since the first try to
 * send it. That try may have reached the service although its answer was lost. When the service then
 * sends the message, `newest` keeps what the viewer has done, and `sendUntold` sends it.
 */

/** Removed and moved messages never become visible again, except for those that were `MISSING`. */
export const isGone = (state?: string | null): boolean =>
  state === MessageState.REMOVED || state === MessageState.MOVED

export const NOT_GONE = 'state != "REMOVED" AND state != "MOVED"'

/**
 * The time of the last change of messages that were removed only because a complete answer lacked
 * them. If the service sends one after all, it was no deletion, and the message comes back.
 */
export const MISSING = new Date(0)

/** A sent message with changes that the service has not confirmed. */
export const isEdit = ({ uuid, untold }: Pick<Message, "uuid" | "untold">): boolean =>
  Boolean(uuid) && untold === "change"

/** Sent messages that the viewer has edited or deleted, without an answer yet. */
export const UNTOLD = "uuid != null AND untold != null"

/** The same for messages that may not have reached the service at all. */
export const UNTOLD_UNSENT = "uuid == null AND untold != null"

import type { DatabaseClient, Message } from "@/data/protocol"
import { MessageState } from "@/foundation"
import type { Api } from "../Api"
import type { StoredMessage } from "./types"

/** Reads a stored message in the form in which it is sent. */
export const readOutgoing = (db: DatabaseClient, id: string): StoredMessage | undefined => {
  const message = db.getById("Message", id)
  return message && ({ ...message.toJSON(), content: message.content } as StoredMessage)
}

/**
 * The messages that were sent but got no answer, oldest first. Edits are not included: they have a
 * uuid and are repeated by `sendUntold`.
 */
export const selectUnanswered = ({ db, sending }: Api): Message[] =>
  db
    .getCollection("Message")
    .filtered("state == $0 SORT(created ASC)", MessageState.PROCESSING)
    .snapshot()
    .filter(({ id, uuid }) => !uuid && !sending.has(id))

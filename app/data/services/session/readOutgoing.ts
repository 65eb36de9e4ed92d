import type { DatabaseClient, Message } from "@/data/protocol"
import { MessageState } from "@/foundation"
import type { Api } from "../Api"
import type { StoredMessage } from "./SendingMethods"

/** A stored message as it is sent. */
export const readOutgoing = (db: DatabaseClient, id: string): StoredMessage | undefined => {
  const message = db.getById("Message", id)
  return message && ({ ...message.toJSON(), content: message.content } as StoredMessage)
}

/** Messages that have left without an answer, oldest first. Edits have a uuid, and a way of their own. */
export const selectUnanswered = ({ db, sending }: Api): Message[] =>
  db
    .getCollection("Message")
    .filtered("state == $0 SORT(created ASC)", MessageState.PROCESSING)
    .snapshot()
    .filter(({ id, uuid }) => !uuid && !sending.has(id))

import { cast, type DatabaseClient, MessageServerJSONSchema } from "@/data/protocol"
import { errors, getMessageIdFromUUID, MessageState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { HttpError } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import { isEdit, UNTOLD } from "../messages/situations"
import { storeReceived } from "../messages/storeReceived"
import { changeExisting } from "./changeExisting"
import { isSameVersion } from "./corrections"
import { keepEdit } from "./drafts"
import { isConfirmedLive } from "./isConfirmedLive"
import { readOutgoing } from "./outgoingMessages"
import type { EditedMessage, StoredMessage } from "./types"

/**
 * Shows the change immediately, marked as not confirmed, and sends it. Without a connection, it is
 * sent later. Rejects if the service refuses, see `sendEdit`.
 */
export const editMessage = async (api: Api, message: EditedMessage): Promise<void> => {
  const { uuid, topicId, content, mentions, viewCost, currency } = message
  // The message itself has not reached the service yet.
  if (!uuid) throw new Error(errors.somethingWentWrong())
  const { db } = api
  const id = getMessageIdFromUUID(uuid)
  const waiting = { state: MessageState.PROCESSING, untold: "change" as const }
  changeExisting(db, { id, content, mentions, viewCost, currency, ...waiting })
  await inTurn(`edit ${uuid}`, () => sendEdit(api, db, { id, topicId }))
}

/**
 * Sends the text that the message has now. So if the user corrects it several times while the connection
 * is slow, only the last text is sent.
 *
 * Rejects if the service refuses the edit. The new text is then a draft, so that the user can
 * continue. Without an answer, `sendUntold` repeats the edit later.
 *
 * `topicId` is absent if the user has edited the message in the view of all topics.
 */
export const sendEdit = async (
  api: Api,
  db: DatabaseClient,
  { id, topicId }: Pick<StoredMessage, "id" | "topicId">,
): Promise<void> => {
  const stored = db.connected && db.getById("Message", id)
  if (!stored || !isEdit(stored)) return
  const message = { ...readOutgoing(db, id), topicId } as EditedMessage
  const { uuid, roomId } = message
  // If the user corrects the message again, `modified` changes, and this stops waiting.
  const waiting = db
    .getCollection("Message")
    .filtered(`id == $0 AND modified == $1 AND ${UNTOLD}`, id, stored.modified)
  const hasChanged = await isConfirmedLive(api, waiting, (socket) => socket.updateMessage(message))
  /** Whether this text has no answer yet, and is still the last one. */
  const isUnanswered = () => isEdit(stored) && isSameVersion(stored, message)
  // An edit on another device changes the time as well, but doesn't answer this one.
  if ((hasChanged && !isUnanswered()) || !db.connected) return
  const body = cast(MessageServerJSONSchema, message, { dropUndeclared: true })
  try {
    const { data } = await api.http.updateMessage({ ...body, roomId, uuid })
    // This is the answer, even if the service has stored the text a little differently.
    if (isUnanswered()) changeExisting(db, { id, state: MessageState.NEW, untold: null })
    db.safeBulkSave(() => storeReceived(db, [data]))
  } catch (failure) {
    const { status = 500 } = (failure as HttpError).response ?? {}
    if (status >= 500 || !db.connected) return
    // Otherwise, the user has corrected it again, which is sent next.
    if (isUnanswered()) {
      db.safeBulkSave(() => keepEdit(db, message))
      changeExisting(db, { id, state: MessageState.NEW, untold: null })
      await api.syncMessage({ uuid, roomId, topicId }).catch(ignoreUnreachable("restore a message"))
    }
    throw failure
  }
}

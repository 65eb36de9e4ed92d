import { cast, type DatabaseClient, MessageServerJSONSchema } from "@/data/protocol"
import { errors, getMessageIdFromUUID, MessageState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { HttpError } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import { UNTOLD } from "../messages/situations"
import { storeReceived } from "../messages/storeReceived"
import { changeExisting } from "./changeExisting"
import { keepEdit } from "./drafts"
import { isConfirmedLive } from "./isConfirmedLive"
import type { EditedMessage } from "./types"

/**
 * Shows the change immediately, marked as not confirmed, and sends it. Without a connection, it is
 * sent later. Rejects if the service refuses, see `sendEdit`.
 */
export const editMessage = async (api: Api, message: EditedMessage): Promise<void> => {
  // The message itself has not reached the service yet.
  if (!message.uuid) throw new Error(errors.somethingWentWrong())
  const { db } = api
  show(db, message)
  await inTurn(`edit ${message.uuid}`, () => sendEdit(api, db, message))
}

const show = (db: DatabaseClient, message: EditedMessage) => {
  const { uuid, content, mentions, viewCost, currency } = message
  const id = getMessageIdFromUUID(uuid)
  const waiting = { state: MessageState.PROCESSING, untold: "change" as const }
  changeExisting(db, { id, content, mentions, viewCost, currency, ...waiting })
}

/**
 * Rejects if the service refuses the edit. The new text is then a draft, so that the user can
 * continue. Without an answer, `sendUntold` repeats the edit later.
 */
export const sendEdit = async (
  api: Api,
  db: DatabaseClient,
  message: EditedMessage,
): Promise<void> => {
  if (!db.connected) return
  const { uuid, roomId, topicId } = message
  const id = getMessageIdFromUUID(uuid)
  // Repeat this: the confirmation of an earlier change may have restored its text.
  show(db, message)
  const waiting = db.getCollection("Message").filtered(`id == $0 AND ${UNTOLD}`, id)
  if (await isConfirmedLive(api, waiting, (socket) => socket.updateMessage(message))) return
  if (!db.connected) return
  const body = cast(MessageServerJSONSchema, message, { dropUndeclared: true })
  try {
    const { data } = await api.http.updateMessage({ ...body, roomId, uuid })
    db.safeBulkSave(() => storeReceived(db, [data]))
  } catch (failure) {
    const { status = 500 } = (failure as HttpError).response ?? {}
    if (status >= 500 || !db.connected) return
    db.safeBulkSave(() => keepEdit(db, message))
    changeExisting(db, { id, state: MessageState.NEW, untold: null })
    await api.syncMessage({ uuid, roomId, topicId }).catch(ignoreUnreachable("restore a message"))
    throw failure
  }
}

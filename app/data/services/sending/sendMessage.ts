import { MessageState } from "@/foundation"
import { isUnanswered, TIME_TO_ANSWER, within } from "@/platform/http"
import { inTurn } from "@/platform/storage"
import type { Api } from "../Api"
import { isGone } from "../messages/situations"
import { storeReceived } from "../messages/storeReceived"
import { failRefused, reasonOf } from "./failMessage"
import type { StoredMessage } from "./types"

/** In ms. How long to wait until the service sends a message back. */
export const TIME_TO_ECHO = 10_000

/**
 * Sends the message over the websocket. If the service doesn't send it back, the connection has
 * probably died unnoticed. It is then opened again, which repeats the message.
 */
export const sendLive = ({ db, socket }: Api, message: StoredMessage): void => {
  const opened = socket?.lastOpened
  socket?.addMessage(message, message.id)
  setTimeout(() => {
    const isWaiting = db.getById("Message", message.id)?.state === MessageState.PROCESSING
    if (isWaiting && socket?.connected && socket.lastOpened === opened) socket.reconnect()
  }, TIME_TO_ECHO)
}

/** Sends the message with a REST request. Rejects if there is no answer. */
export const sendByRequest = async (api: Api, message: StoredMessage): Promise<void> => {
  const { db } = api
  const send = async () => {
    // While the message waited for its turn, the viewer may have deleted it or signed out.
    const stored = db.getById("Message", message.id)
    if (!stored || stored.uuid || isGone(stored.state)) return
    const { data } = await within(TIME_TO_ANSWER, api.http.createMessage(message))
    api.logPaidPostEvent(message)
    db.safeBulkSave(() => storeReceived(db, [data]))
  }
  // One request at a time, because parallel requests could reach the service in any order.
  await inTurn(`post ${message.topicId}`, send).catch((failure) => {
    if (isUnanswered(failure)) throw failure
    failRefused(api, db, message.id, reasonOf(failure))
  })
}

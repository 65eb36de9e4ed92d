import { MessageState } from "@/foundation"
import type { Api } from "../Api"
import type { StoredMessage } from "./SendingMethods"

/** How long the service has to send a message back. */
export const TIME_TO_ECHO = 10_000

/**
 * Sends a message over the live connection. When nothing comes back, the connection has probably
 * died unnoticed: the message leaves again over a new one.
 */
export const sendLive = ({ db, socket }: Api, message: StoredMessage): void => {
  const opened = socket?.lastOpened
  socket?.addMessage(message, message.id)
  setTimeout(() => {
    const isWaiting = db.getById("Message", message.id)?.state === MessageState.PROCESSING
    if (isWaiting && socket?.connected && socket.lastOpened === opened) socket.reconnect()
  }, TIME_TO_ECHO)
}

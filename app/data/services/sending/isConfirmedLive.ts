import type { Message, SocketClient } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"

/**
 * Sends a change of messages over the websocket, and resolves with true if it was confirmed, that
 * is if the service's events have removed all messages from `waiting`. Otherwise the caller has to
 * use a request: a connection that has just died still looks open.
 */
export const isConfirmedLive = async (
  { socket }: Api,
  waiting: Results<Message>,
  send: (socket: SocketClient) => void,
): Promise<boolean> => {
  if (!socket?.connected) return false
  send(socket)
  return new Promise((resolve) => {
    const finish = () => {
      clearTimeout(timer)
      waiting.removeListener(check)
      resolve(!waiting.length)
    }
    const check = () => {
      if (!waiting.length) finish()
    }
    const timer = setTimeout(finish, TIME_TO_CONFIRM)
    waiting.addListener(check)
    check()
  })
}

const TIME_TO_CONFIRM = 5000

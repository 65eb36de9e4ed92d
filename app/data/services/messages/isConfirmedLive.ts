import type { Message, SocketClient } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"

/**
 * Sends a change of messages over the live connection, if there is one, and says whether it was
 * confirmed: the service's event then takes them out of `waiting`. A connection that has just died
 * still counts as open, so what stays unconfirmed has to go by request.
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

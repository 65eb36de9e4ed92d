import type { SocketClient } from "@/data/protocol"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { askService } from "./reach"

/**
 * Checks whether the service still accepts the credentials, and reports it if not. A closed
 * websocket doesn't say whether the network was lost or the credentials were refused, and a single
 * request can be refused for other reasons. Therefore this repeats the request that starts a
 * session.
 */
export const checkAccess = async (api: Api): Promise<void> => {
  const { socket } = api
  if (!socket || checkedSockets.has(socket)) return
  checkedSockets.add(socket)
  const failure = await askService(api)
  const isRefused = failure instanceof HttpError && failure.response?.status === 401
  if (!isRefused) checkedSockets.delete(socket)
  else if (api.socket === socket) api.emitter.emit("onAccessRefused")
}

/** The websockets whose credentials are being checked or were refused. */
const checkedSockets = new WeakSet<SocketClient>()

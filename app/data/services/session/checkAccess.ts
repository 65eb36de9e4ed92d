import type { SocketClient } from "@/data/protocol"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { askService } from "./reach"

/**
 * For a session that the service seems to know no more. The connection can't tell a refusal from a
 * lost network, and a single request may be refused for reasons of its own. So the service is asked
 * what it is asked at a start; what else fails says nothing about the credentials.
 */
export const checkAccess = async (api: Api): Promise<void> => {
  const { socket } = api
  if (!socket || asked.has(socket)) return
  asked.add(socket)
  if (!(await isRefused(api))) asked.delete(socket)
  else if (api.socket === socket) api.emitter.emit("onAccessRefused")
}

/** The connections of sessions that wait for an answer, or have it. */
const asked = new WeakSet<SocketClient>()

const isRefused = async (api: Api): Promise<boolean> => {
  const failure = await askService(api)
  return failure instanceof HttpError && failure.response?.status === 401
}

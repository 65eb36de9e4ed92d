import { HttpClient, type SocketClient } from "@/data/protocol"
import { noop } from "@/foundation"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { TIME_TO_ANSWER } from "./startSession"
import { within } from "./within"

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

/** Asks beside the facade: that the service rests for a moment is no news for the whole client. */
const isRefused = async ({ http }: Api): Promise<boolean> => {
  const client = new HttpClient()
  client.baseURL = http.baseURL
  client.setAuthorization(http.authorization)
  const failure = await within(TIME_TO_ANSWER, client.getProfile()).then(noop, (error) => error)
  return failure instanceof HttpError && failure.response?.status === 401
}

import { HttpClient } from "@/data/protocol"
import { noop } from "@/foundation"
import { runAfter } from "@/platform/appState"
import { HttpError, TIME_TO_ANSWER, within } from "@/platform/http"
import { onConnectionChange } from "@/platform/network"
import type { Api } from "../Api"

/** Creates a separate REST client. Its failures are not reported with session events. */
export const createClient = ({ http }: Api, authorization = http.authorization): HttpClient => {
  const client = new HttpClient()
  client.baseURL = http.baseURL
  client.setAuthorization(authorization)
  if (http.isClosed) client.close()
  return client
}

/** Repeats the request that starts a session. Resolves with the error if it fails. */
export const askService = async (api: Api, authorization?: string | false): Promise<unknown> =>
  within(TIME_TO_ANSWER, createClient(api, authorization).getProfile()).then(noop, (error) => error)

/** Whether the service has refused the token of an account. */
export const isTokenRefused = (failure: unknown): boolean =>
  failure instanceof HttpError && [401, 403].includes(failure.response?.status ?? 0)

/**
 * Resolves when it makes sense to try again: the connection has changed, or the given time in ms has
 * passed.
 */
export const nextChance = ({ socket }: Api, interval: number): Promise<void> =>
  new Promise((resolve) => {
    const finish = () => {
      for (const subscription of subscriptions) subscription?.remove()
      timer.cancel()
      resolve()
    }
    const subscriptions = [socket?.addEventListener("open", finish), onConnectionChange(finish)]
    const timer = runAfter(interval, finish)
  })

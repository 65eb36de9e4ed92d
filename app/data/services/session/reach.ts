import { HttpClient } from "@/data/protocol"
import { noop } from "@/foundation"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { TIME_TO_ANSWER, within } from "./within"

/**
 * A client beside that of the facade. When the service fails or refuses its requests, the rest of
 * the client doesn't hear of it.
 */
export const createClient = ({ http }: Api, authorization = http.authorization): HttpClient => {
  const client = new HttpClient()
  client.baseURL = http.baseURL
  client.setAuthorization(authorization)
  return client
}

/** Asks what is asked at a start, and gives the failure. */
export const askService = async (api: Api, authorization?: string | false): Promise<unknown> =>
  within(TIME_TO_ANSWER, createClient(api, authorization).getProfile()).then(noop, (error) => error)

/** Whether the service doesn't accept the account's token any more. */
export const isRefused = (failure: unknown): boolean =>
  failure instanceof HttpError && [401, 403].includes(failure.response?.status ?? 0)

/** Whether a request has failed because it didn't get to the service, or got no answer. */
export const isUnanswered = (failure: unknown): boolean =>
  failure instanceof HttpError &&
  (!failure.response || GATEWAY_FAILURES.includes(failure.response.status))

/** What stands before the service says so when the service itself doesn't answer. */
const GATEWAY_FAILURES = [502, 503, 504]

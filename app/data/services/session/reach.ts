import { HttpClient } from "@/data/protocol"
import { noop } from "@/foundation"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { TIME_TO_ANSWER, within } from "./within"

/**
 * Asks what is asked at a start, and gives the failure. It goes beside the facade: that the service
 * rests for a moment is no news for the whole client.
 */
export const askService = async ({ http }: Api): Promise<unknown> => {
  const client = new HttpClient()
  client.baseURL = http.baseURL
  client.setAuthorization(http.authorization)
  return within(TIME_TO_ANSWER, client.getProfile()).then(noop, (error) => error)
}

/** Whether a request has failed because it didn't get to the service, or got no answer. */
export const isUnanswered = (failure: unknown): boolean =>
  failure instanceof HttpError &&
  (!failure.response || GATEWAY_FAILURES.includes(failure.response.status))

/** What stands before the service says so when the service itself doesn't answer. */
const GATEWAY_FAILURES = [502, 503, 504]

import { HttpError, type HttpPromise, TIME_TO_ANSWER, within } from "@/platform/http"
import type { Api } from "../Api"
import { nextChance } from "../session/reach"

/**
 * Asks the service how a payment has ended, until it answers. Errors are no answer, also if the
 * service itself has sent them. Resolves with nothing if the service doesn't know the payment.
 */
export const untilAnswered = async <Reply>(
  api: Api,
  ask: () => HttpPromise<Reply>,
): Promise<Reply | undefined> => {
  for (let wait = 1000; ; wait = Math.min(2 * wait, TIME_TO_ANSWER)) {
    try {
      return (await within(TIME_TO_ANSWER, ask())).data
    } catch (failure) {
      if (failure instanceof HttpError && failure.response?.status === 404) return undefined
    }
    await nextChance(api, wait)
  }
}

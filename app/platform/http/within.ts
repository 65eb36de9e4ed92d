import type { HttpPromise } from "./Http"

/** In ms. On a bad network, a request could otherwise take minutes to fail. */
export const TIME_TO_ANSWER = 30_000

/** Cancels a request that takes longer. It then rejects as if the service could not be reached. */
export const within = <Reply>(
  milliseconds: number,
  request: HttpPromise<Reply>,
): HttpPromise<Reply> => {
  const timer = setTimeout(request.cancel, milliseconds)
  const stop = () => clearTimeout(timer)
  request.then(stop, stop)
  return request
}

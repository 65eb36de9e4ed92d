import type { HttpPromise } from "@/data/protocol"

/** On a bad network a request can hang for minutes, and whoever waits for the start sees nothing. */
export const TIME_TO_ANSWER = 30_000

/** A request that takes longer ends as if the service could not be reached. */
export const within = <Reply>(
  milliseconds: number,
  request: HttpPromise<Reply>,
): HttpPromise<Reply> => {
  const timer = setTimeout(request.cancel, milliseconds)
  const stop = () => clearTimeout(timer)
  request.then(stop, stop)
  return request
}

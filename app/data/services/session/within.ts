import type { HttpPromise } from "@/data/protocol"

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

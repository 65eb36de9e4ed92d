import { noop } from "@/foundation"
import { reporting } from "@/platform/analytics"

/**
 * Calls `store` with the reply, before the caller gets it. Returns the request itself, which the
 * caller can cancel. A failed request is the caller's affair.
 */
export const storeReply = <Request extends Promise<unknown>>(
  request: Request,
  store: (reply: Awaited<Request>) => unknown,
): Request => {
  request.then((reply) => store(reply as Awaited<Request>), noop).catch(reporting("store a reply"))
  return request
}

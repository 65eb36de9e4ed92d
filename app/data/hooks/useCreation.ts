import { useRef } from "react"
import { getServiceTime, isRefusal } from "@/platform/http"
import { useNavigation, useRouteParameters } from "@/platform/navigation"

/**
 * Returns the function with which a screen creates a record. If the answer of the service gets lost,
 * the record may exist although the user sees an error. So the next try looks for it, and makes it
 * what the user has entered by then, instead of creating a second one.
 *
 * Add `Requested` to the parameters of the screen in `shell/router/parameters.ts`. If its route is
 * `isKept`, this also works after a reload of the page.
 */
export const useCreation = <Request extends object, Created, Found>(
  steps: Steps<Request, Created, Found>,
): ((request: Request) => Promise<Created | Found>) => {
  const navigation = useNavigation()
  // All screens that create a record have the same parameter.
  const parameters = useRouteParameters("RoomAdd")
  const requested = useRef(parameters.requested as Requested<Request> | undefined)
  const remember = (next?: Requested<Request>) => {
    requested.current = next
    navigation?.setParams({ requested: next })
  }

  return async (request) => {
    const { sent, since = getServiceTime().toISOString() } = requested.current ?? {}
    if (sent) {
      const found = await steps.find(sent, new Date(Date.parse(since) - CLOCK_TOLERANCE))
      if (found && "update" in steps) {
        remember({ sent: [request, ...sent], since })
        await steps.update(found, request)
        return found
      }
      if (found && JSON.stringify(sent[0]) === JSON.stringify(request)) return found
      if (found && "remove" in steps) await steps.remove(found)
    }
    remember({ sent: [request], since })
    try {
      return await steps.create(request)
    } catch (failure) {
      if (isRefusal(failure)) remember(undefined)
      throw failure
    }
  }
}

type Steps<Request, Created, Found> = {
  create: (request: Request) => Promise<Created>
  /**
   * Finds what an earlier request has created since then. The latest request comes first. There are
   * several if the answer to `update` got lost too, and any of them can describe the record.
   */
  find: (sent: [Request, ...Request[]], since: Date) => Promise<Found | undefined>
} & (
  | { update: (found: Found, request: Request) => Promise<unknown> }
  /** For records that can't be changed: a new one replaces them if the request has changed. */
  | { remove: (found: Found) => Promise<unknown> }
)

type Requested<Request> = { sent: [Request, ...Request[]]; since: string }

/** In ms. The time of the service is only known to the second. */
const CLOCK_TOLERANCE = 1000

import type { Service } from "../service.ts"
import type { Account, Device } from "../store/records.ts"
import type { Fields } from "./fields.ts"

/**
 * A request as its handler receives it. The handler returns the reply's body or throws a `Refusal`.
 */
export type Call = {
  service: Service
  /**
   * The account that sent the request. It can be `GUEST` in public endpoints and in `forGuests`.
   */
  account: Account
  /** Absent for guests. */
  device?: Device
  params: Record<string, string>
  query: URLSearchParams
  body: Fields
}

export type Handler = (call: Call) => unknown

/** Handlers by method and path, for instance "GET /v1/rooms/:roomId". */
export type Endpoints = Record<string, Handler>

export type Route = { handle: Handler; params: Record<string, string> }

export const createRouter = (...groups: Endpoints[]) => {
  const patterns = groups.flatMap(Object.entries<Handler>).map(([key, handle]) => {
    const [method, path = ""] = key.split(" ")
    return { method, segments: path.split("/"), handle }
  })
  patterns.sort((a, b) => rank(a.segments).localeCompare(rank(b.segments)))

  return (method: string, path: string): Route | undefined => {
    const segments = path.split("/").map(decodeSegment)
    for (const pattern of patterns) {
      const params = pattern.method === method && match(pattern.segments, segments)
      if (params) return { handle: pattern.handle, params }
    }
    return undefined
  }
}

const guestHandlers = new WeakSet<Handler>()

/** Marks an endpoint as available without an account. */
export const forGuests = (handle: Handler): Handler => {
  guestHandlers.add(handle)
  return handle
}

export const isForGuests = (handle: Handler): boolean => guestHandlers.has(handle)

const decodeSegment = (segment: string) => {
  try {
    return decodeURIComponent(segment)
  } catch {
    return segment
  }
}

/** Fixed segments win over parameters: "/rooms/direct" comes before "/rooms/:roomId". */
const rank = (segments: string[]) =>
  segments.map((segment) => (segment.startsWith(":") ? "1" : "0")).join("")

const match = (pattern: string[], segments: string[]) => {
  if (pattern.length !== segments.length) return undefined
  const params: Record<string, string> = {}
  for (const [index, expected] of pattern.entries()) {
    const segment = segments[index] ?? ""
    if (expected.startsWith(":")) params[expected.slice(1)] = segment
    else if (expected !== segment) return undefined
  }
  return params
}

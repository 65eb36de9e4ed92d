import { URI_PREFIX } from "@/foundation"
import type { OpenRoute, Screens } from "./moves"
import { type AnyRoute, routes } from "./routes"

/** Returns the screen for a link, which is passed without the client's scheme or web address. */
export const findRoute = (link: string): OpenRoute | undefined => {
  const [, path = "", query] = /^([^?#]*)(?:\?([^#]*))?/.exec(link) ?? []
  const segments = path.split("/").filter(Boolean)
  const found = patterns
    .filter((pattern) => matches(pattern.segments, segments))
    .sort((one, other) => compare(one.segments, other.segments) || rank(one) - rank(other))[0]
  if (!found || found.from === "screens") return undefined
  const named = found.segments.flatMap((name, place): [string, string][] =>
    isNamed(name) ? [[name.slice(1), segments[place]!]] : [],
  )
  const queryParameters = [...new URLSearchParams(query)].filter(([name]) =>
    found.query?.includes(name),
  )
  try {
    const params = named.map(([name, text]) => [name, decodeURIComponent(text)])
    // The link may name the screen to open next.
    const next = params.find(([name]) => name === "redirectRoute")?.[1]
    if (next !== undefined && !opensWithoutParameters(next)) return undefined
    return { name: found.name, params: Object.fromEntries([...params, ...queryParameters]) }
  } catch {
    // The link contains invalid percent-encoding.
    return undefined
  }
}

/**
 * Returns the address for the browser's address bar, which also restores the screen after a reload.
 * It is the address of the topmost screen that a link can open. Returns undefined if the address
 * shouldn't change.
 */
export const addressOf = (open: Screens): string | undefined => {
  if (open.every(({ name }) => name === "AppLoading")) return undefined
  return open.map(pathOf).findLast((path) => path !== undefined) ?? "/"
}

/** If several screens have the same pattern, prefers those that links can open. */
const rank = ({ from }: AnyRoute): number => (from === "screens" ? 1 : 0)

const pathOf = (open: OpenRoute): string | undefined => {
  const { linkOpen } = (open.params ?? {}) as { linkOpen?: unknown }
  // A new user continues to this link later, so a reload must not lose it.
  if (typeof linkOpen === "string") return pathOfLink(linkOpen)
  return routes[open.name]?.from ? undefined : fillPath(open)
}

const pathOfLink = (link: string): string | undefined => {
  const isOwn = link.startsWith(URI_PREFIX)
  if (!isOwn && !URL.canParse(link)) return undefined
  const place = findRoute(isOwn ? link.slice(URI_PREFIX.length) : new URL(link).pathname)
  return place && fillPath(place)
}

const fillPath = ({ name, params }: OpenRoute): string | undefined => {
  const { path } = routes[name] ?? {}
  if (!path) return undefined
  const fill = (segment: string) => {
    const value = isNamed(segment)
      ? (params as Record<string, unknown> | undefined)?.[segment.slice(1)]
      : segment
    return typeof value === "string" && value ? encodeURIComponent(value) : undefined
  }
  const filled = [path].flat().map((text) => text.split("/").map(fill))
  const complete = filled.find((segments) => !segments.includes(undefined))
  return complete && `/${complete.join("/")}`
}

const isNamed = (segment: string) => segment.startsWith(":")

const patterns = Object.entries(routes).flatMap(([name, { path = [], ...route }]) =>
  [path].flat().map((text) => ({ ...route, name, segments: text.split("/") })),
)

/** Whether a link can open the screen without any parameters. */
const opensWithoutParameters = (route: string) =>
  patterns.some(
    ({ name, from, segments }) => name === route && from !== "screens" && !segments.some(isNamed),
  )

const matches = (pattern: readonly string[], segments: readonly string[]) =>
  pattern.length === segments.length &&
  pattern.every((segment, place) => isNamed(segment) || segment === segments[place])

/** "room/info/:roomId" has priority over "room/:roomId/:topicId". */
const compare = (one: readonly string[], other: readonly string[]): number => {
  const place = one.findIndex((segment, at) => isNamed(segment) !== isNamed(other[at]!))
  return place < 0 ? 0 : isNamed(one[place]!) ? 1 : -1
}

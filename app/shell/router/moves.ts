import { isSignInRoute, layerOf, type Route, routes } from "./routes"

type Parameters = object | undefined

export type OpenRoute = {
  readonly name: string
  readonly params?: Parameters
  /** Absent until it is drawn. */
  readonly key?: string
}

/** The open screens, the first at the bottom. Each move gives those that are open after it. */
export type Screens = readonly OpenRoute[]

const HOME = "General"
const LOADER = "AppLoading"

export const navigate = (
  open: Screens,
  name: string,
  params?: Parameters,
  key?: string,
): Screens => {
  const below = groundFor(open, name)
  const place = below.findLastIndex(
    (route) =>
      route.name === name && (key ? route.key === nameKey(name, key) : !hasNamedKey(route)),
  )
  const reached = below[place]
  if (!reached) return [...below, create(name, params, key)]
  // The home screen remembers what was chosen there, such as categories.
  const kept = name === HOME ? reached.params : undefined
  return [...below.slice(0, place), { ...reached, params: { ...kept, ...params } }]
}

export const push = (open: Screens, name: string, params?: Parameters): Screens =>
  name === HOME ? navigate(open, name, params) : [...groundFor(open, name), create(name, params)]

export const replace = (open: Screens, name: string, params?: Parameters): Screens =>
  name === HOME ? navigate(open, name, params) : push(open.slice(0, -1), name, params)

export const reset = (name: string): Screens => [create(GROUPS[name] ?? name)]

/** The first screen stays. */
export const pop = (open: Screens, count: number): Screens =>
  open.slice(0, Math.max(1, open.length - count))

export const skipMiddle = (open: Screens): Screens =>
  open.length > 2 ? [open[0]!, open.at(-1)!] : open

export const setParameters = (open: Screens, params: object): Screens => {
  const current = open.at(-1)!
  return [...open.slice(0, -1), { ...current, params: { ...current.params, ...params } }]
}

/** Names that stand for a group of screens lead to its first. */
const GROUPS: Record<string, string> = { Auth: "AuthGreeting" }

const create = (name: string, params?: Parameters, key?: string): OpenRoute => ({
  name,
  params: { ...(routes as Record<string, Route>)[name]?.parameters, ...params },
  ...(key && { key: nameKey(name, key) }),
})

const nameKey = (name: string, key: string) => `${name}@${key}`
const hasNamedKey = ({ key }: OpenRoute) => key?.includes("@")

/**
 * The screens over which the next one opens. Back must lead from each screen of a session to the
 * home screen, also where a link was the first to open one, and never to the loader.
 */
const groundFor = (open: Screens, name: string): Screens => {
  const home = open.find((route) => route.name === HOME)
  if (name === HOME) return home ? [home] : []
  if (home) return open.filter((route) => layerOf(route.name) <= layerOf(name))
  // Who has just signed in does not go back to that.
  if (name === "SettingsViewerProfile") return []
  const isSigningIn = open.some((route) => isSignInRoute(route.name))
  if (isSignInRoute(name) || (isSigningIn && name === "SettingsLanguage")) {
    return open.filter((route) => route.name !== LOADER)
  }
  return name === LOADER ? [] : [create(HOME)]
}

import { isSignInRoute, layerOf, type Route, routes } from "./routes"

type Parameters = object | undefined

export type OpenRoute = {
  readonly name: string
  readonly params?: Parameters
  /** Undefined until the screen has been rendered. */
  readonly key?: string
}

/** The open screens from bottom to top. Each function returns the screens after the move. */
export type Screens = readonly OpenRoute[]

const HOME = "General"
const LOADER = "AppLoading"

export const navigate = (
  open: Screens,
  name: string,
  params?: Parameters,
  key?: string,
): Screens => {
  const below = screensBelow(open, name)
  const place = below.findLastIndex(
    (route) =>
      route.name === name &&
      (key ? route.key === nameKey(name, key) : !hasNamedKey(route)) &&
      shownBy(route) === shownBy({ name, params }),
  )
  const existing = below[place]
  if (!existing) return [...below, create(name, params, key)]
  // Keep the parameters of the home screen, such as the selected categories.
  const keptParameters = name === HOME ? existing.params : undefined
  return [...below.slice(0, place), { ...existing, params: { ...keptParameters, ...params } }]
}

export const push = (open: Screens, name: string, params?: Parameters): Screens =>
  name === HOME ? navigate(open, name, params) : [...screensBelow(open, name), create(name, params)]

export const replace = (open: Screens, name: string, params?: Parameters): Screens =>
  name === HOME ? navigate(open, name, params) : push(open.slice(0, -1), name, params)

export const reset = (name: string): Screens => [create(GROUPS[name] ?? name)]

/** The first screen can't be closed. */
export const pop = (open: Screens, count: number): Screens =>
  open.slice(0, Math.max(1, open.length - count))

export const skipMiddle = (open: Screens): Screens =>
  open.length > 2 ? [open[0]!, open.at(-1)!] : open

export const setParameters = (open: Screens, params: object): Screens => {
  const current = open.at(-1)!
  return [...open.slice(0, -1), { ...current, params: { ...current.params, ...params } }]
}

/**
 * A mandatory update is the only screen, and no link or notification leads away from it. Only a reset
 * does, for instance when the session ends.
 */
export const isLocked = (open: Screens): boolean => open[0]?.name === "Update"

/** The first screen of each group of screens, by the name of the group. */
const GROUPS: Record<string, string> = { Auth: "AuthGreeting" }

const create = (name: string, params?: Parameters, key?: string): OpenRoute => ({
  name,
  params: { ...routeOf(name)?.parameters, ...params },
  ...(key && { key: nameKey(name, key) }),
})

const routeOf = (name: string): Route | undefined => (routes as Record<string, Route>)[name]

/** The id of the record that the screen shows, if its route says so. */
const shownBy = ({ name, params }: OpenRoute): unknown => {
  const { shows } = routeOf(name) ?? {}
  return shows && (params as Record<string, unknown> | undefined)?.[shows]
}

const nameKey = (name: string, key: string) => `${name}@${key}`
const hasNamedKey = ({ key }: OpenRoute) => key?.includes("@")

/**
 * Returns the screens below the next one. During a session, going back must always lead to the home
 * screen, even if a link opened the first screen, and never to the loader.
 */
const screensBelow = (open: Screens, name: string): Screens => {
  const home = open.find((route) => route.name === HOME)
  if (name === HOME) return home ? [home] : []
  const listsUsers = routeOf(open.at(-1)?.name ?? "")?.listsUsers
  if (home && listsUsers && name === "MemberProfile") return open
  if (home) return open.filter((route) => layerOf(route.name) <= layerOf(name))
  // After signing in, the user can't go back to the sign-in screens.
  if (name === "SettingsViewerProfile") return []
  const isSigningIn = open.some((route) => isSignInRoute(route.name))
  if (isSignInRoute(name) || (isSigningIn && name === "SettingsLanguage")) {
    return open.filter((route) => route.name !== LOADER)
  }
  return name === LOADER ? [] : [create(HOME)]
}

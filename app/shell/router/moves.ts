import { isSignInRoute, layerOf, routes } from "./routes"

type Parameters = object | undefined

export type OpenRoute = {
  readonly name: string
  readonly params?: Parameters
  /** Undefined until the screen has been rendered. */
  readonly key?: string
}

/** The open screens from bottom to top. Each function returns the screens after the move. */
export type Screens = readonly OpenRoute[]

export const HOME = "General"
export const LOADER = "AppLoading"

/**
 * @param kept the number of screens, from the bottom, that must stay open because the uppermost of
 * them holds unsaved work. The home screen closes them all the same: `NavigationProvider` asks the
 * user before.
 */
export const navigate = (
  open: Screens,
  name: string,
  params?: Parameters,
  { key, kept = 0 }: { key?: string; kept?: number } = {},
): Screens => {
  const below = screensBelow(open, name, kept)
  const place = below.findLastIndex(
    (route) => route.name === name && keyNameOf(route) === key && showsSame(route, params),
  )
  const existing = below[place]
  if (!existing || place < kept - 1) return [...below, create(name, params, key)]
  const keptParameters = keepsParameters(name) ? existing.params : undefined
  return [...below.slice(0, place), { ...existing, params: { ...keptParameters, ...params } }]
}

export const push = (open: Screens, name: string, params?: Parameters, kept = 0): Screens =>
  name === HOME
    ? navigate(open, name, params)
    : [...screensBelow(open, name, kept), create(name, params)]

export const replace = (open: Screens, name: string, params?: Parameters, kept = 0): Screens =>
  name === HOME
    ? navigate(open, name, params)
    : push(open.slice(0, Math.max(kept, open.length - 1)), name, params, kept)

export const reset = (name: string): Screens => [create(GROUPS[name] ?? name)]

/** The first screen can't be closed. */
export const pop = (open: Screens, count: number): Screens =>
  open.slice(0, Math.max(1, open.length - count))

export const close = (open: Screens, key: string | undefined): Screens =>
  open.filter((screen, place) => place === 0 || screen.key !== key)

/**
 * Shows the screens again that were covered by the loader. Those that have stayed mounted are among
 * the open ones, and so is what has been opened since.
 */
export const resume = (open: Screens, covered: Screens): Screens => {
  const find = (screens: Screens, { key }: OpenRoute) => screens.find((other) => other.key === key)
  const isNew = (screen: OpenRoute) =>
    screen.name !== LOADER && screen.name !== HOME && !find(covered, screen)
  return [
    ...covered.map((screen) => find(open, screen) ?? { name: screen.name, params: screen.params }),
    ...open.filter(isNew),
  ]
}

export const skipMiddle = (open: Screens, kept = 0): Screens => [
  ...open.slice(0, Math.min(Math.max(kept, 1), open.length - 1)),
  open.at(-1)!,
]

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
  params: { ...routes[name]?.parameters, ...params },
  ...(key && { key: `${name}@${key}@${++keyCount}` }),
})

/** Whether a screen of the same route would show the same with these parameters. */
const showsSame = ({ name, params }: OpenRoute, others: Parameters): boolean => {
  const read = (values: Parameters, parameter: string) =>
    (values as Record<string, unknown> | undefined)?.[parameter] ?? undefined
  const { shows = [] } = routes[name] ?? {}
  return shows.every((parameter) => read(params, parameter) === read(others, parameter))
}

/** Those of the home screen are, for instance, the selected categories. */
const keepsParameters = (name: string) => name === HOME || routes[name]?.isKept

/** The `key` with which the screen was opened. */
const keyNameOf = ({ key }: OpenRoute): string | undefined => key?.split("@")[1]

/** Several screens with the same name can be open, each for another record. */
let keyCount = 0

/**
 * Returns the screens below the next one. During a session, going back must always lead to the home
 * screen, even if a link opened the first screen, and never to the loader.
 */
const screensBelow = (open: Screens, name: string, kept: number): Screens => {
  const home = open.find((route) => route.name === HOME)
  if (name === HOME) return home ? [home] : []
  const listsUsers = routes[open.at(-1)?.name ?? ""]?.listsUsers
  if (home && listsUsers && name === "MemberProfile") return open
  if (home) {
    const isBelow = (route: OpenRoute) =>
      route.name !== LOADER && layerOf(route.name) <= layerOf(name)
    return open.filter((route, place) => place < kept || isBelow(route))
  }
  // After signing in, the user can't go back to the sign-in screens.
  if (name === "SettingsViewerProfile") return []
  const isSigningIn = open.some((route) => isSignInRoute(route.name))
  if (isSignInRoute(name) || (isSigningIn && name === "SettingsLanguage")) {
    return open.filter((route) => route.name !== LOADER)
  }
  return name === LOADER ? [] : [create(HOME), ...open.slice(0, kept)]
}

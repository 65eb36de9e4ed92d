import {
  BaseNavigationContainer,
  CommonActions,
  createNavigationContainerRef,
  type ParamListBase,
  type StackNavigationState,
} from "@react-navigation/core"
import { useEffect } from "react"
import { askToDiscard, URI_PREFIX } from "@/foundation"
import { whenPainted } from "@/platform/animations"
import { ownLinks } from "@/platform/links"
import {
  bindNavigation,
  type Route,
  type RouteName,
  type Router,
  takeKeptParameters,
} from "@/platform/navigation"
import { discardWork, findWork } from "@/platform/updates"
import { findRoute } from "./links"
import * as moves from "./moves"
import { OpenScreens, showOnly, whenDrawn } from "./OpenScreens"
import { isSignInRoute } from "./routes"

/** Renders the open screens and provides the implementation of `Navigation`. */
export const NavigationProvider = ({ firstScreen }: { firstScreen?: RouteName }) => {
  useEffect(() => {
    bindNavigation(router)
    const endLinks = ownLinks.follow(openLink)
    return () => {
      endLinks()
      bindNavigation(undefined)
    }
  }, [])
  return (
    <BaseNavigationContainer ref={container}>
      <OpenScreens firstScreen={firstScreen} />
    </BaseNavigationContainer>
  )
}

const container = createNavigationContainerRef()

const readState = () => {
  finishClosing?.()
  return container.getRootState() as StackNavigationState<ParamListBase>
}

const move = (change: (open: moves.Screens) => moves.Screens): Promise<void> => {
  const state = readState()
  const routes = [...change(state.routes)]
  // Some editions don't have all screens.
  if (!routes.every(({ name }) => state.routeNames.includes(name))) return Promise.resolve()
  const apply = () =>
    container.dispatch(CommonActions.reset({ ...state, routes, index: routes.length - 1 }))
  const drawn = whenDrawn()
  const next = routes.at(-1)
  const below = state.routes[routes.length - 1]
  if (routes.length < state.routes.length && next?.key === below?.key) {
    // For instance, the home screen must not show its old tab before it selects another one.
    if (!hasSameParameters(next, below)) {
      const all = [...routes, ...state.routes.slice(routes.length)]
      container.dispatch(CommonActions.reset({ ...state, routes: all }))
    }
    closeAfterPaint(state.routes, routes.length, apply)
  } else apply()
  return drawn
}

const hasSameParameters = (one?: moves.OpenRoute, other?: moves.OpenRoute): boolean => {
  const values: Record<string, unknown> = { ...one?.params }
  const others: Record<string, unknown> = { ...other?.params }
  return Object.keys({ ...values, ...others }).every((name) => values[name] === others[name])
}

/**
 * Removing a screen and updating the one below takes long on a phone. So the closed screens first
 * only disappear, and the user sees the one below immediately.
 */
const closeAfterPaint = (open: moves.Screens, remaining: number, close: () => void): void => {
  const cancel = whenPainted(() => finishClosing?.())
  closing = open.slice(remaining)
  finishClosing = () => {
    finishClosing = undefined
    closing = []
    cancel()
    showOnly(undefined)
    if (container.isReady()) close()
  }
  showOnly(remaining)
}

/** Removes the screens that have disappeared. Call it before reading which screens are open. */
let finishClosing: (() => void) | undefined
let closing: moves.Screens = []

/** Opens a screen. Those with unsaved work stay open below it, together with everything below them. */
const open = (change: (open: moves.Screens, kept: number) => moves.Screens): Promise<void> =>
  move((screens) => (moves.isLocked(screens) ? screens : change(screens, countKept(screens))))

const countKept = (screens: moves.Screens): number => screens.findLastIndex(workOf) + 1

const workOf = ({ key }: moves.OpenRoute) => findWork(key)

/**
 * Closes screens. If one of them holds unsaved work, the user first returns to it, and is asked when
 * it would close itself.
 */
const close = (change: (open: moves.Screens) => moves.Screens): Promise<void> => {
  const screens = readState().routes
  if (moves.isLocked(screens)) return Promise.resolve()
  const remaining = new Set(change(screens).map(({ key }) => key))
  const isClosed = (screen: moves.OpenRoute) => !remaining.has(screen.key)
  const place = screens.findLastIndex((screen) => isClosed(screen) && workOf(screen))
  const work = screens[place] && workOf(screens[place])
  if (!work) return move(change)
  if (place < screens.length - 1) return move(() => screens.slice(0, place + 1))
  askToDiscard(work, () => {
    discardWork(work.screen)
    close(change)
  })
  return Promise.resolve()
}

/** The screens that were open when the session was interrupted. */
let suspended: { owner: string; screens: moves.Screens } | undefined

/** Shows a screen. The home screen closes all others. */
const show = (name: string, change: (open: moves.Screens, kept: number) => moves.Screens) =>
  name === moves.HOME ? close((screens) => change(screens, 0)) : open(change)

const router: Router = {
  navigate: (name, params, key) =>
    show(name, (screens, kept) => moves.navigate(screens, name, params, { key, kept })),
  push: (name, params) => show(name, (screens, kept) => moves.push(screens, name, params, kept)),
  replace: (name, params) =>
    show(name, (screens, kept) => moves.replace(screens, name, params, kept)),
  reset: (name) => {
    suspended = undefined
    return move(() => moves.reset(name))
  },
  suspend: (owner) => {
    const open = readState().routes
    // A loader waits for a request that has ended with the session.
    const screens = open.filter(({ name }) => name !== moves.LOADER)
    // Keep the earlier ones if the account gets lost again before they are back.
    if (screens.length) suspended ??= { owner, screens }
    // Those with unsaved work stay mounted, because only they know it. Stored work is read again,
    // because another tab may have continued or sent it.
    const kept = open.filter((screen) => {
      const work = workOf(screen)
      return work && !work.onDiscard
    })
    return move(() => [...kept, ...moves.reset(moves.LOADER)])
  },
  resume: (owner) => {
    if (suspended?.owner !== owner) return false
    const { screens } = suspended
    suspended = undefined
    move((open) => moves.resume(open, screens))
    return true
  },
  back: () => close((screens) => moves.pop(screens, 1)),
  pop: (count) => close((screens) => moves.pop(screens, count)),
  close: (key) => {
    discardWork(key)
    return move((screens) => moves.close(screens, key))
  },
  popToTop: (params) =>
    move(([first, ...others]) => [
      { ...first!, params: { ...first!.params, ...params } },
      ...others.filter(workOf),
    ]),
  isClosing: (key) => closing.some((screen) => screen.key === key),
  skipRoutesInTheMiddle: () => open(moves.skipMiddle),
  setParams: (params) => move((open) => moves.setParameters(open, params)),
  getRoutes: () =>
    readState().routes.map(({ name, params, key }) => ({ routeName: name, params, key }) as Route),
}

const openLink = (link: string): boolean => {
  const route = findRoute(link.slice(URI_PREFIX.length))
  if (!route) return false
  // A signed-in user doesn't need the sign-in screens.
  const isSignedIn = readState().routes.some(({ name }) => name === "General")
  if (isSignedIn && isSignInRoute(route.name)) return false
  router.navigate(route.name, { ...takeKeptParameters(route.name), ...route.params })
  return true
}

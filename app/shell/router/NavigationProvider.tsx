import {
  BaseNavigationContainer,
  CommonActions,
  createNavigationContainerRef,
  type ParamListBase,
  type StackNavigationState,
} from "@react-navigation/core"
import { useEffect } from "react"
import { URI_PREFIX } from "@/foundation"
import { whenPainted } from "@/platform/animations"
import { ownLinks } from "@/platform/links"
import {
  bindNavigation,
  type Router as Moves,
  type Route,
  type RouteName,
  takeKeptParameters,
} from "@/platform/navigation"
import { findRoute } from "./links"
import * as moves from "./moves"
import { Router, showOnly, whenDrawn } from "./Router"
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
      <Router firstScreen={firstScreen} />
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
  const below = state.routes[routes.length - 1]
  if (routes.length < state.routes.length && routes.at(-1)?.key === below?.key) {
    closeAfterPaint(routes.length, apply)
  } else apply()
  return drawn
}

/**
 * Removing a screen and updating the one below takes long on a phone. So the closed screens first
 * only disappear, and the user sees the one below immediately.
 */
const closeAfterPaint = (remaining: number, close: () => void): void => {
  const cancel = whenPainted(() => finishClosing?.())
  finishClosing = () => {
    finishClosing = undefined
    cancel()
    showOnly(undefined)
    if (container.isReady()) close()
  }
  showOnly(remaining)
}

/** Removes the screens that have disappeared. Call it before reading which screens are open. */
let finishClosing: (() => void) | undefined

const open = (change: (open: moves.Screens) => moves.Screens): Promise<void> =>
  move((screens) => (moves.isLocked(screens) ? screens : change(screens)))

const router: Moves = {
  navigate: (name, params, key) => open((screens) => moves.navigate(screens, name, params, key)),
  push: (name, params) => open((screens) => moves.push(screens, name, params)),
  replace: (name, params) => open((screens) => moves.replace(screens, name, params)),
  reset: (name) => move(() => moves.reset(name)),
  back: () => move((open) => moves.pop(open, 1)),
  pop: (count) => move((open) => moves.pop(open, count)),
  popToTop: () => move((open) => open.slice(0, 1)),
  skipRoutesInTheMiddle: () => move(moves.skipMiddle),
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

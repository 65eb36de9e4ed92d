import {
  BaseNavigationContainer,
  CommonActions,
  createNavigationContainerRef,
  type ParamListBase,
  type StackNavigationState,
} from "@react-navigation/core"
import { useEffect } from "react"
import { URI_PREFIX } from "@/foundation"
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
import { Router, whenDrawn } from "./Router"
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

const readState = () => container.getRootState() as StackNavigationState<ParamListBase>

const move = (change: (open: moves.Screens) => moves.Screens): Promise<void> => {
  const state = readState()
  const routes = [...change(state.routes)]
  // Some editions don't have all screens.
  if (!routes.every(({ name }) => state.routeNames.includes(name))) return Promise.resolve()
  container.dispatch(CommonActions.reset({ ...state, routes, index: routes.length - 1 }))
  return whenDrawn()
}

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
    readState().routes.map(({ name, params }) => ({ routeName: name, params }) as Route),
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

type Parameters = Record<string, unknown>

export type Route = { routeName: string; params?: Parameters }

/** What the router does for code that is no screen. */
export type Router = {
  /** Shows the route wherever it lies. The same `key` reaches the same instance again. */
  navigate(route: string, parameters?: Parameters, key?: string): unknown
  /** Closes everything else. */
  reset(route: string): unknown
  /** To the screen that this one was opened from. */
  back(): unknown
  /** Adds them to those of the current route. */
  setParams(parameters: Parameters): unknown
  /** The innermost one. */
  getCurrentRoute(): Route | undefined
}

/**
 * Moves between the screens, from any code. Moves made before the router is there wait for it;
 * until then no route is the current one.
 */
export const Navigation = {
  navigate: (route: string, parameters?: Parameters, key?: string) =>
    withRouter((router) => router.navigate(route, parameters, key)),

  reset: (route: string) => withRouter((router) => router.reset(route)),

  back: () => withRouter((router) => router.back()),

  setParams: (parameters: Parameters) => withRouter((router) => router.setParams(parameters)),

  getCurrentRoute: async (): Promise<Route | undefined> => router?.getCurrentRoute(),

  /** `matches` decides by the parameters of the current route, if it is one of the named. */
  isCurrentRoute: async (
    names: readonly string[],
    matches: (parameters: Parameters) => boolean = () => true,
  ): Promise<boolean> => {
    const route = router?.getCurrentRoute()
    return route !== undefined && names.includes(route.routeName) && matches(route.params ?? {})
  },
}

/** Called by the router once it can move, and with nothing when it goes. */
export const bindNavigation = (next: Router | undefined): void => {
  router = next
  if (next) for (const call of waiting.splice(0)) call(next)
}

let router: Router | undefined
const waiting: ((router: Router) => void)[] = []

const withRouter = <T>(call: (router: Router) => T | Promise<T>): Promise<T> =>
  new Promise((resolve) => {
    const run = (bound: Router) => resolve(call(bound))
    if (router) run(router)
    else waiting.push(run)
  })

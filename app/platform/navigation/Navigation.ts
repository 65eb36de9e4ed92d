/** The parameters of each route by its name. The router fills this table, because it knows the screens. */
// biome-ignore lint/suspicious/noEmptyInterface: filled by a module augmentation in the router
export interface Routes {}

export type RouteName = keyof Routes & string

/** Every parameter that some route has, for code that doesn't know which route is open. */
export type AnyParameters = { [Name in ParameterName]?: ParameterOf<Routes[RouteName], Name> }

type ParameterName = { [Name in RouteName]: keyof Routes[Name] }[RouteName]
type ParameterOf<Parameters, Name extends PropertyKey> =
  Parameters extends Partial<Record<Name, infer Value>> ? Value : never

/** The innermost screen that is open. */
export type Route = { routeName: RouteName; params?: AnyParameters }

/** What the router does for code that is no screen. */
export type Router = {
  navigate(route: string, parameters?: object, key?: string): unknown
  push(route: string, parameters?: object): unknown
  replace(route: string, parameters?: object): unknown
  reset(route: string): unknown
  back(): unknown
  pop(count: number): unknown
  popToTop(): unknown
  skipRoutesInTheMiddle(): unknown
  setParams(parameters: AnyParameters): unknown
  getCurrentRoute(): Route | undefined
}

/**
 * Moves between the screens, from any code. Each move ends once its screen is drawn. Moves made
 * before the router is there wait for it; until then no route is the current one.
 */
export const Navigation = {
  /**
   * Shows the route: if it is open already, the screens above it close and it gets these parameters
   * in place of its own. A `key` names one of several open screens of the same route.
   */
  navigate: <Name extends RouteName>(
    route: Name,
    ...[parameters, key]: [...ParametersOf<Name>, key?: string]
  ) => withRouter((router) => router.navigate(route, parameters as object, key as string)),

  /** Shows the route once more, even if it is open. */
  push: <Name extends RouteName>(route: Name, ...[parameters]: ParametersOf<Name>) =>
    withRouter((router) => router.push(route, parameters as object)),

  /** Shows the route in the place of the current one. */
  replace: <Name extends RouteName>(route: Name, ...[parameters]: ParametersOf<Name>) =>
    withRouter((router) => router.replace(route, parameters as object)),

  /** Closes everything else. */
  reset: (route: RouteName) => withRouter((router) => router.reset(route)),

  /** To the screen that this one was opened from. */
  back: () => withRouter((router) => router.back()),

  /** Closes the last `n` screens. */
  pop: ({ n = 1 }: { n?: number } = {}) => withRouter((router) => router.pop(n)),

  /** To the first screen. */
  popToTop: () => withRouter((router) => router.popToTop()),

  /** From the current screen, back leads to the first one. */
  skipRoutesInTheMiddle: () => withRouter((router) => router.skipRoutesInTheMiddle()),

  /** Adds them to those of the current route; `undefined` takes one away. */
  setParams: (parameters: AnyParameters) => withRouter((router) => router.setParams(parameters)),

  getCurrentRoute: async (): Promise<Route | undefined> => router?.getCurrentRoute(),

  /** `matches` decides by the parameters of the current route, if it is one of the named. */
  isCurrentRoute: async (
    names: readonly RouteName[],
    matches: (parameters: AnyParameters) => boolean = () => true,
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

/** Left out only where the route can do without any. */
type ParametersOf<Name extends RouteName> =
  Record<never, never> extends Routes[Name]
    ? [parameters?: Routes[Name]]
    : [parameters: Routes[Name]]

let router: Router | undefined
const waiting: ((router: Router) => void)[] = []

const withRouter = <T>(call: (router: Router) => T | Promise<T>): Promise<T> =>
  new Promise((resolve) => {
    const run = (bound: Router) => resolve(call(bound))
    if (router) run(router)
    else waiting.push(run)
  })

import { EventEmitter } from "@/platform/events"

/** The parameters of each route by its name. The router fills this table, because it knows the screens. */
// biome-ignore lint/suspicious/noEmptyInterface: filled by a module augmentation in the router
export interface Routes {}

export type RouteName = keyof Routes & string

/** Every parameter that some route has, for code that doesn't know which route is open. */
export type AnyParameters = { [Name in ParameterName]?: ParameterOf<Routes[RouteName], Name> }

type ParameterName = { [Name in RouteName]: keyof Routes[Name] }[RouteName]
type ParameterOf<Parameters, Name extends PropertyKey> =
  Parameters extends Partial<Record<Name, infer Value>> ? Value : never

/** An open screen. */
export type Route = {
  routeName: RouteName
  params?: AnyParameters
  /** Differs between the open screens. */
  key?: string
}

/** The functions that the router provides for code outside of screens. */
export type Router = {
  navigate(route: string, parameters?: object, key?: string): unknown
  push(route: string, parameters?: object): unknown
  replace(route: string, parameters?: object): unknown
  reset(route: string): unknown
  suspend(owner: string): unknown
  resume(owner: string): boolean
  back(): unknown
  pop(count: number): unknown
  popToTop(parameters?: AnyParameters): unknown
  close(key: string | undefined): unknown
  isClosing(key: string | undefined): boolean
  skipRoutesInTheMiddle(): unknown
  setParams(parameters: AnyParameters): unknown
  getRoutes(): readonly Route[]
}

/**
 * Opens and closes screens, also from outside of components. Each call resolves when its screen is
 * visible. Screens with unsaved work only close after a question; screens that open stay above them
 * until then. Calls made before the router is mounted are queued; until then there is no current route.
 */
export const Navigation = {
  /**
   * Shows the route. If it is already open and shows the same record, the screens above it close
   * and its parameters are replaced. A `key` distinguishes several open screens of the same route.
   */
  navigate: <Name extends RouteName>(
    route: Name,
    ...[parameters, key]: [...ParametersOf<Name>, key?: string]
  ) => open((router) => router.navigate(route, parameters as object, key as string)),

  /** Opens another screen of the route, even if one is already open. */
  push: <Name extends RouteName>(route: Name, ...[parameters]: ParametersOf<Name>) =>
    open((router) => router.push(route, parameters as object)),

  /** Replaces the current screen. */
  replace: <Name extends RouteName>(route: Name, ...[parameters]: ParametersOf<Name>) =>
    open((router) => router.replace(route, parameters as object)),

  /** Shows the route and closes all other screens. */
  reset: (route: RouteName) => withRouter((router) => router.reset(route)),

  /**
   * Covers the screens by the loader while the session of this account is interrupted. `resume` shows
   * them again, with what the user has entered.
   */
  suspend: (owner: string) => withRouter((router) => router.suspend(owner)),

  /** Returns false if the account has no suspended screens. */
  resume: (owner: string) => withRouter((router) => router.resume(owner)),

  /** Returns to the previous screen. */
  back: () => withRouter((router) => router.back()),

  /** Closes the last `n` screens. */
  pop: ({ n = 1 }: { n?: number } = {}) => withRouter((router) => router.pop(n)),

  /**
   * Closes this screen, which has done its work, even if the user has opened others above it. Screens
   * get the function for themselves from `useCloseScreen`.
   */
  close: (key: string | undefined) => withRouter((router) => router.close(key)),

  /** Whether the user has left this screen, although it is still mounted for a moment. */
  isClosing: (key: string | undefined): boolean => router?.isClosing(key) ?? false,

  /**
   * Returns to the first screen, and adds the parameters to its own. Screens with unsaved work stay
   * open above it.
   */
  popToTop: (parameters?: AnyParameters) => withRouter((router) => router.popToTop(parameters)),

  /** Removes the screens between the first and the current one, so that back leads to the first. */
  skipRoutesInTheMiddle: () => withRouter((router) => router.skipRoutesInTheMiddle()),

  /** Adds parameters to those of the current route. `undefined` removes one. */
  setParams: (parameters: AnyParameters) => withRouter((router) => router.setParams(parameters)),

  /** The open screens. The last one is on top. */
  getRoutes: async (): Promise<readonly Route[]> => router?.getRoutes() ?? [],

  getCurrentRoute: async (): Promise<Route | undefined> => router?.getRoutes().at(-1),

  /** Whether the current route is one of `names` and `matches` accepts its parameters. */
  isCurrentRoute: async (
    names: readonly RouteName[],
    matches: (parameters: AnyParameters) => boolean = () => true,
  ): Promise<boolean> => {
    const route = router?.getRoutes().at(-1)
    return route !== undefined && names.includes(route.routeName) && matches(route.params ?? {})
  },

  /**
   * Call it when the user presses something that opens another screen after a request. The returned
   * function tells whether they still wait there: whether they see the same screen and topic, and
   * haven't begun to write meanwhile. Otherwise, leave them where they are.
   *
   * A screen that closes after its own request only has to check whether it is `isFocused`.
   */
  rememberPlace: (): (() => boolean) => {
    const before = describePlace()
    return () => describePlace() === before
  },
}

/** Calls the listener when another screen opens, unless all others are reset. */
export const onScreenOpening = (listener: () => void): (() => void) =>
  openings.addListener("open", listener).remove

/** Called by the router when it is ready, and with `undefined` when it is unmounted. */
export const bindNavigation = (next: Router | undefined): void => {
  router = next
  if (next) for (const call of waiting.splice(0)) call(next)
}

/** The parameters can only be omitted if the route doesn't require any. */
type ParametersOf<Name extends RouteName> =
  Record<never, never> extends Routes[Name]
    ? [parameters?: Routes[Name]]
    : [parameters: Routes[Name]]

const describePlace = (): string => {
  const { key, params } = router?.getRoutes().at(-1) ?? {}
  return JSON.stringify([key, params?.roomId, params?.topicId, changesOfTexts])
}

/** How often the user has changed the text of a field. */
let changesOfTexts = 0
globalThis.addEventListener?.(
  "input",
  () => {
    changesOfTexts += 1
  },
  true,
)

let router: Router | undefined
const waiting: ((router: Router) => void)[] = []

const openings = new EventEmitter<{ open: [] }>()
const open: typeof withRouter = (call) => {
  openings.emit("open")
  return withRouter(call)
}

const withRouter = <T>(call: (router: Router) => T | Promise<T>): Promise<T> =>
  new Promise((resolve) => {
    const run = (bound: Router) => resolve(call(bound))
    if (router) run(router)
    else waiting.push(run)
  })

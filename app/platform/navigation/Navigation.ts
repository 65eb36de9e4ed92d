/** What the router does for code that is no screen. */
export type Router = {
  /** Shows the route wherever it lies. The same `key` reaches the same instance again. */
  navigate(route: string, parameters?: Record<string, unknown>, key?: string): unknown
}

/** Moves between the screens, from any code. Calls made before the router is there wait for it. */
export const Navigation: Router = {
  navigate: (...args) => withRouter((router) => router.navigate(...args)),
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

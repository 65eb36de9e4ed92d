/** What a provider of failure reports takes. Nobody waits for it, and its failures reach nobody. */
export type ErrorProvider = {
  /** An empty text once the user has signed out. */
  setUserId(id: string): unknown
  setVersion(version: string): unknown
  create(failure: unknown): unknown
}

/** Reports failures that nobody expected. Without a provider they stay in the browser's console. */
export const ErrorTracker: ErrorProvider = {
  setUserId: (id) => report((to) => to.setUserId(id)),
  setVersion: (version) => report((to) => to.setVersion(version)),
  create: (failure) => report((to) => to.create(failure)),
}

export const connectErrorTracker = (next: ErrorProvider | undefined): void => {
  provider = next
}

export const Logger = {
  /** Reports also what fails outside of drawing, while the application runs. */
  wrapApp: <Root>(root: Root): Root => {
    addEventListener("error", ({ error }) => ErrorTracker.create(error))
    addEventListener("unhandledrejection", ({ reason }) => ErrorTracker.create(reason))
    return root
  },
}

let provider: ErrorProvider | undefined

const report = (hand: (to: ErrorProvider) => unknown): void => {
  const to = provider
  if (to) (async () => hand(to))().catch(() => undefined)
}

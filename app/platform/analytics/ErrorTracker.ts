/** Methods of an error tracker. Calls are not awaited, and their errors are ignored. */
export type ErrorProvider = {
  /** `id` is empty after the user has signed out. */
  setUserId(id: string): unknown
  setVersion(version: string): unknown
  create(failure: unknown): unknown
}

/** Reports unexpected errors. Without a provider they only appear in the browser's console. */
export const ErrorTracker: ErrorProvider = {
  setUserId: (id) => report((to) => to.setUserId(id)),
  setVersion: (version) => report((to) => to.setVersion(version)),
  create: (failure) => report((to) => to.create(failure)),
}

export const connectErrorTracker = (next: ErrorProvider | undefined): void => {
  provider = next
}

export const Logger = {
  /** Also reports errors outside of React: uncaught exceptions and rejected promises. */
  wrapApp: <Root>(root: Root): Root => {
    addEventListener("error", ({ error }) => ErrorTracker.create(error))
    addEventListener("unhandledrejection", ({ reason }) => ErrorTracker.create(reason))
    return root
  },
}

let provider: ErrorProvider | undefined

const report = (call: (to: ErrorProvider) => unknown): void => {
  const to = provider
  if (to) (async () => call(to))().catch(() => undefined)
}

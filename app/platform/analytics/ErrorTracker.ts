/** Methods of an error tracker. Calls are not awaited, and their errors are ignored. */
export type ErrorProvider = {
  /** `id` is empty after the user has signed out. */
  setUserId(id: string): unknown
  setVersion(version: string): unknown
  create(failure: unknown): unknown
}

/** Reports unexpected errors. Without a provider they only appear in the browser's console. */
export const ErrorTracker: ErrorProvider = {
  setUserId: (id) => tell((to) => to.setUserId(id)),
  setVersion: (version) => tell((to) => to.setVersion(version)),
  create: (failure) => tell((to) => to.create(failure)),
}

/**
 * Leaves a trace of an error from which the client recovers by itself, such as a record that can't be
 * read. `attempted` says what failed, for example "store a message". It must not contain data of
 * the user.
 */
export const report = (error: unknown, attempted: string): void => {
  if (import.meta.env.DEV) console.error(`Failed to ${attempted}:`, error)
  else ErrorTracker.create(new Error(`Failed to ${attempted}`, { cause: error }))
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

const tell = (call: (to: ErrorProvider) => unknown): void => {
  const to = provider
  if (to) (async () => call(to))().catch(() => undefined)
}

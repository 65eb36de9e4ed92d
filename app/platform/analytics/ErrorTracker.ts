import { HttpError, isCanceled, isUnreachable } from "../http/HttpError"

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
  create: (failure) => tell((to) => to.create(withoutQuotes(failure))),
}

/**
 * Leaves a trace of an error that no user is told about. `attempted` says what failed, for example
 * "store a message". Neither it nor the message of the error may contain data of the user. The same
 * error is only reported once, because it can happen thousands of times.
 */
export const report = (failure: unknown, attempted: string): void => {
  if (isCanceled(failure)) return
  const error = withoutQuotes(failure)
  const text = `Failed to ${attempted}`
  const description = `${text}: ${error}`
  if (reported.has(description)) return
  reported.add(description)
  if (provider) ErrorTracker.create(new Error(text, { cause: error }))
  else console.error(`${text}:`, error)
}

const reported = new Set<string>()

/** Some errors quote a reply, or the text that isn't valid JSON, which can be a token or a message. */
const withoutQuotes = (error: unknown): unknown => {
  if (error instanceof HttpError && error.response)
    return new HttpError(`The service has answered with status ${error.response.status}`)
  const isQuoting = error instanceof SyntaxError && error.message.includes("JSON")
  return isQuoting ? new SyntaxError("The text is no valid JSON") : error
}

/** For work that no user waits for: `cleanUp().catch(reporting("clean up"))`. */
export const reporting =
  (attempted: string) =>
  (error: unknown): undefined => {
    report(error, attempted)
  }

/**
 * For requests that no user waits for, and that the client repeats: `catch(ignoreUnreachable("…"))`
 * reports all errors except for those of the network, and replies that the viewer has meanwhile lost
 * access.
 */
export const ignoreUnreachable =
  (attempted: string) =>
  (error: unknown): undefined => {
    const status = error instanceof HttpError && error.response?.status
    // Without a network, the browser can't load further parts of the client.
    const isOffline = error instanceof TypeError && globalThis.navigator?.onLine === false
    if (isOffline || isUnreachable(error) || NO_ACCESS.includes(status || 0)) return
    report(error, attempted)
  }

/** Signed out on another device, banned from a room, or the record was deleted. */
const NO_ACCESS = [401, 403, 404]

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

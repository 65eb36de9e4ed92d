/** The parameters of one screen, which a reload of the page restores for the same account. */
type Kept = { routeName: string; parameters?: object }

const KEY = "keptParameters"

/** Replaces the screen whose parameters are kept. Functions are lost. */
export const keepParameters = (screen: Kept | undefined): void => {
  if (screen) sessionStorage.setItem(KEY, JSON.stringify({ ...screen, account }))
  else sessionStorage.removeItem(KEY)
}

/** Call this when the session of an account has started, and before a link opens a screen. */
export const keepParametersFor = (accountId: string): void => {
  account = accountId
}

/** Returns the parameters that the screen had before the page was loaded, but only once. */
export const takeKeptParameters = (routeName: string): object | undefined => {
  if (before?.routeName !== routeName || before.account !== account) return undefined
  const { parameters } = before
  before = undefined
  return parameters
}

/** Read immediately, because the first screens of the client replace the entry. */
let before: (Kept & { account?: string }) | undefined = JSON.parse(
  globalThis.sessionStorage?.getItem(KEY) ?? "null",
)

let account: string | undefined

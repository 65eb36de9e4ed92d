/** The parameters of one screen, which a reload of the page restores. */
type Kept = { routeName: string; parameters?: object }

const KEY = "keptParameters"

/** Replaces the screen whose parameters are kept. Functions are lost. */
export const keepParameters = (screen: Kept | undefined): void => {
  if (screen) sessionStorage.setItem(KEY, JSON.stringify(screen))
  else sessionStorage.removeItem(KEY)
}

/** Returns the parameters that the screen had before the page was loaded, but only once. */
export const takeKeptParameters = (routeName: string): object | undefined => {
  if (before?.routeName !== routeName) return undefined
  const { parameters } = before
  before = undefined
  return parameters
}

/** Read immediately, because the first screens of the client replace the entry. */
let before: Kept | undefined = JSON.parse(globalThis.sessionStorage?.getItem(KEY) ?? "null")

/** `success`: a sign-in page has come back to the client, at the address `url`. */
export type BrowserResult = { type: "success"; url: string } | { type: "cancel" }

/**
 * Shows a page in a window over the client until the user closes it. Call it right in the user's
 * tap, or the browser blocks the window.
 */
export const openPage = (address: string): Promise<BrowserResult> => {
  const page = openWindow(address, "_blank")
  // The page must not be able to lead the client elsewhere.
  page.opener = null
  return new Promise((resolve) => whenClosed(page, () => resolve({ type: "cancel" })))
}

/**
 * Shows a page that leads back to `redirectUrl`, an address of the client itself. The client, opened
 * there in the same window, hands the address over with `returnFromSignIn`.
 */
export const openSignInPage = (address: string, redirectUrl: string): Promise<BrowserResult> => {
  const page = openWindow(address, SIGN_IN)
  return new Promise((resolve) => {
    const finish = (result: BrowserResult) => {
      removeEventListener("message", listen)
      stopWatching()
      resolve(result)
    }
    const listen = ({ source, origin, data }: MessageEvent) => {
      const url = source === page && origin === location.origin && data?.[SIGN_IN]
      if (typeof url === "string" && isSamePage(url, redirectUrl)) finish({ type: "success", url })
    }
    const stopWatching = whenClosed(page, () => finish({ type: "cancel" }))
    addEventListener("message", listen)
  })
}

/** Asked before the client starts: whether this window only had to bring a sign-in's answer back. */
export const returnFromSignIn = (): boolean => {
  if (!window.opener || window.name !== SIGN_IN) return false
  window.opener.postMessage({ [SIGN_IN]: location.href }, location.origin)
  window.close()
  return true
}

/** Closes the page shown last. */
export const closePage = (): void => shown?.close()

/** By address, not by how the text begins: "https://app.example.evil" begins like ours. */
export const isSamePage = (address: string, expected: string): boolean => {
  if (!URL.canParse(address) || !URL.canParse(expected)) return false
  const [one, other] = [new URL(address), new URL(expected)]
  return (
    one.protocol === other.protocol && one.host === other.host && one.pathname === other.pathname
  )
}

const SIGN_IN = "sign-in"

let shown: Window | undefined

const openWindow = (address: string, name: string): Window => {
  const opened = window.open(address, name)
  if (!opened) throw new Error("The browser has blocked the window")
  shown = opened
  return opened
}

/** A closed window sends no event. What it said last may arrive after it is gone. */
const whenClosed = (page: Window, act: () => void): (() => void) => {
  let wasClosed = false
  const timer = setInterval(() => {
    if (wasClosed) {
      clearInterval(timer)
      act()
    }
    wasClosed = page.closed
  }, 300)
  return () => clearInterval(timer)
}

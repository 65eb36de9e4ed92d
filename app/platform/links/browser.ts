/** `success`: the sign-in page has redirected to `url`, an address of the client. */
export type BrowserResult = { type: "success"; url: string } | { type: "cancel" }

/**
 * Shows a page in a window over the client until the user closes it. Must be called directly in the
 * user's tap, or the browser blocks the window.
 */
export const openPage = (address: string): Promise<BrowserResult> => {
  const page = openWindow(address, "_blank")
  // Without an opener, the page can't navigate the client to another address.
  page.opener = null
  return new Promise((resolve) => whenClosed(page, () => resolve({ type: "cancel" })))
}

/**
 * Like `openPage`, for an address that has to be requested first. The window opens empty at once,
 * because the browser would block it later, and closes again if there is no address. If it is
 * blocked all the same, the page replaces the client until the user goes back.
 */
export const openPageLater = async (
  findAddress: () => Promise<string | undefined>,
): Promise<BrowserResult | undefined> => {
  const page = window.open("", "_blank")
  try {
    const address = await findAddress()
    // An empty window belongs to the client, so a "javascript:" address would run in the client.
    if (address && /^https?:/i.test(address)) {
      if (!page) {
        location.assign(address)
        return undefined
      }
      page.opener = null
      page.location.replace(address)
      return await new Promise((resolve) => whenClosed(page, () => resolve({ type: "cancel" })))
    }
  } catch (error) {
    page?.close()
    throw error
  }
  page?.close()
  return undefined
}

/**
 * Shows a sign-in page that redirects to `redirectUrl`, an address of the client. The client then
 * starts in the same window and sends the address back with `returnFromSignIn`.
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

/**
 * Call this before the client starts. It returns true if the window was only opened for a sign-in,
 * and then sends the result back and closes the window.
 */
export const returnFromSignIn = (): boolean => {
  if (!window.opener || window.name !== SIGN_IN) return false
  window.opener.postMessage({ [SIGN_IN]: location.href }, location.origin)
  window.close()
  return true
}

/** Closes the page that was opened last. */
export const closePage = (): void => shown?.close()

/** Compares the parts of the addresses: "https://app.example.evil" also begins with our address. */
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

/**
 * Polls, because a closed window sends no event. Waits for one more interval, because the window's
 * last message may arrive after it was closed.
 */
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

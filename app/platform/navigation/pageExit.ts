/**
 * Calls the listener when the browser starts to load another page or this one again, or closes it.
 * Browsers also announce this when an address opens another application, such as the mail program.
 * The page stays then, so the listener isn't called.
 */
export const onPageExit = (listener: (event: Event) => void): void =>
  globalThis.addEventListener?.("beforeunload", (event) => {
    if (performance.now() > staysUntil) listener(event)
  })

/** Call this before opening an address for another application. */
export const expectToStay = (): void => {
  staysUntil = performance.now() + ANNOUNCEMENT
}

let staysUntil = 0

/** In ms. How long the browser may take until it announces the exit. */
const ANNOUNCEMENT = 1000

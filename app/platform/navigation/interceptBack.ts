/**
 * Until the returned function is called, the browser's back button calls `onBack` instead of
 * leaving the screen. The latest interceptor is called first, but those above all screens come
 * before the others: a screen that opens together with its dialog is registered after it.
 */
export const interceptBack = (onBack: () => void, isAboveScreens = false): (() => void) => {
  const interceptor = { onBack, isAboveScreens }
  interceptors.push(interceptor)
  isLeavingPage = false
  reserveEntries()
  return () => {
    interceptors.splice(interceptors.indexOf(interceptor), 1)
    settleLater()
  }
}

/**
 * Each interceptor has its own entry in the browser's history, on top of the first screen's entry,
 * so that going back doesn't leave the page.
 */
const interceptors: { onBack: () => void; isAboveScreens: boolean }[] = []
let isRemovingEntries = false
/**
 * Set when the browser starts to load another page or this one again. Going back in the history
 * would cancel that. If the page stays after all, as when a link opens the mail program, the next
 * dialog or screen resets it.
 */
let isLeavingPage = false

const reservedEntries = (): number => globalThis.history?.state?.interceptors ?? 0

const reserveEntries = () => {
  // One entry for each interceptor, because they are removed by their number.
  while (reservedEntries() < interceptors.length) {
    history.pushState({ ...history.state, interceptors: reservedEntries() + 1 }, "")
  }
}

const followBack = () => {
  const isBackPressed = !isRemovingEntries && reservedEntries() < interceptors.length
  isRemovingEntries = false
  if (isBackPressed) {
    const uppermost = interceptors.findLast(({ isAboveScreens }) => isAboveScreens)
    const { onBack } = uppermost ?? interceptors.at(-1) ?? {}
    onBack?.()
  }
  settleLater()
}

/**
 * A dialog that closes often opens the next screen at the same moment. Removing the dialog's
 * history entry immediately would remove that screen's entry instead. If the dialog's entry ends up
 * below another screen, it is removed when the user gets back to it.
 */
const settleLater = () => {
  clearTimeout(settling)
  settling = setTimeout(() => {
    // The browser is still going back. `followBack` then calls this function again.
    if (isRemovingEntries || isLeavingPage) return
    const unused = reservedEntries() - interceptors.length
    if (unused > 0) {
      isRemovingEntries = true
      history.go(-unused)
    } else reserveEntries()
  }, 100)
}
let settling: ReturnType<typeof setTimeout> | undefined

globalThis.addEventListener?.("popstate", followBack)
globalThis.addEventListener?.("beforeunload", () => {
  isLeavingPage = true
})
// After a reload, the history still contains the entries of dialogs that were open before.
if (reservedEntries() > 0) settleLater()

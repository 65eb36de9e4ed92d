/**
 * Until the returned function is called, the browser's back calls `onBack` in place of leaving the
 * screen. Of several, the one added last is called; but first those that lie above all screens, as a
 * screen that opens together with its dialog comes after it.
 */
export const interceptBack = (onBack: () => void, isAboveScreens = false): (() => void) => {
  const interceptor = { onBack, isAboveScreens }
  interceptors.push(interceptor)
  reserveEntries()
  return () => {
    interceptors.splice(interceptors.indexOf(interceptor), 1)
    settleLater()
  }
}

/**
 * Each interceptor has an entry of its own in the browser's history, on top of that of the first
 * screen, so that going back leaves the page where it is.
 */
const interceptors: { onBack: () => void; isAboveScreens: boolean }[] = []
let isRemovingEntries = false

const reservedEntries = (): number => globalThis.history?.state?.interceptors ?? 0

const reserveEntries = () => {
  // One by one, as they are taken away by their number.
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
 * What closes often opens the next screen in the same moment. Taking its entry away at once would
 * take that screen away instead; an entry that got below another screen goes when it is met again.
 */
const settleLater = () => {
  clearTimeout(settling)
  settling = setTimeout(() => {
    // The browser is still about it, and calls again.
    if (isRemovingEntries) return
    const unused = reservedEntries() - interceptors.length
    if (unused > 0) {
      isRemovingEntries = true
      history.go(-unused)
    } else reserveEntries()
  }, 100)
}
let settling: ReturnType<typeof setTimeout> | undefined

globalThis.addEventListener?.("popstate", followBack)
// A page that was loaded again has kept the entries of what was open before.
if (reservedEntries() > 0) settleLater()

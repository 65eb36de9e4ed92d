import { onPageExit } from "./pageExit"

type Interceptor = {
  onBack: () => void
  /**
   * What closes. Dialogs come first, then what is open in the uppermost screen, then the screen: a
   * screen that opens together with its content is registered after it.
   */
  place: "screen" | "content" | "dialog"
  /** The key of the screen that closes, or that contains what closes. */
  screen?: string
}

/**
 * Until the returned function is called, the browser's back button calls `onBack` instead of
 * leaving the screen. Of several interceptors for the same place, the latest is called.
 */
export const interceptBack = (
  onBack: () => void,
  place: Interceptor["place"],
  screen?: string,
): (() => void) => {
  const interceptor = { onBack, place, screen }
  interceptors.push(interceptor)
  exit = undefined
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
const interceptors: Interceptor[] = []
let isRemovingEntries = false
/**
 * Set when the browser starts to load another page or this one again. Going back in the history
 * would cancel that. If the page stays after all, the next dialog or screen resets it.
 */
let exit: Event | undefined
/** If there is unsaved work, `defaultPrevented` is set: the browser asks the user, who may stay. */
const isLeavingPage = () => exit !== undefined && !exit.defaultPrevented

const reservedEntries = (): number => globalThis.history?.state?.interceptors ?? 0

const reserveEntries = () => {
  // One entry for each interceptor, because they are removed by their number.
  while (reservedEntries() < interceptors.length) {
    history.pushState({ ...history.state, interceptors: reservedEntries() + 1 }, "")
    lengthWithoutFrames = history.length
  }
}

/**
 * Each page that the user opens in a frame is an entry, too: those of a bank, for example, on which they
 * confirm a payment. In most browsers, it stays when the frame is gone, and going back to it does
 * nothing. They are all on top, because each new entry of the client replaces those after it.
 */
const countFrameEntries = (): number => {
  if (history.length === lengthWithoutFrames) return 0
  // The user may have gone back within the frame. A new entry replaces the later ones, so that the
  // length tells how many are left.
  history.pushState(history.state, "")
  // Firefox removes them all with the frame. Then there is only the new one.
  return Math.max(1, history.length - lengthWithoutFrames)
}
let lengthWithoutFrames = globalThis.history?.length

const findUppermost = (): Interceptor | undefined => {
  // The first screen has none, because it can't close.
  const shown = interceptors.findLast(({ place }) => place === "screen")
  const isShown = ({ screen }: Interceptor) => !shown || screen === shown.screen
  return (
    interceptors.findLast(({ place }) => place === "dialog") ??
    interceptors.findLast((one) => one.place === "content" && isShown(one)) ??
    shown
  )
}

const followBack = () => {
  lengthWithoutFrames = history.length
  if (isRemovingEntries) {
    isRemovingEntries = false
    // A screen that has just opened has no entry yet, and the user may go back at any moment.
    reserveEntries()
  } else if (reservedEntries() < interceptors.length) {
    findUppermost()?.onBack()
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
    if (isRemovingEntries || isLeavingPage()) return
    const unused = reservedEntries() - interceptors.length
    if (unused > 0) {
      isRemovingEntries = true
      history.go(-unused - countFrameEntries())
    } else reserveEntries()
  }, 100)
}

let settling: ReturnType<typeof setTimeout> | undefined

globalThis.addEventListener?.("popstate", followBack)
onPageExit((event) => {
  exit = event
})
// After a reload, the history still contains the entries of dialogs that were open before.
if (reservedEntries() > 0) settleLater()

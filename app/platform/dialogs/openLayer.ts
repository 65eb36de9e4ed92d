import { whenPainted } from "@/platform/animations"
import { focusNearest, listAround } from "@/platform/keyboard"

/**
 * Shows the element above everything else and gives it the focus. Until the returned function is
 * called, the user can only reach this element and the layers that open later.
 *
 * `showModal` would do the same. But it makes everything behind the dialog inert at once, for which
 * the browser recalculates the whole page before it paints the dialog. Here this happens afterwards.
 */
export const openLayer = (element: HTMLElement, onEscape: () => void): (() => void) => {
  const returnFocus = rememberFocus()
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || event.isComposing || layers.at(-1) !== element) return
    event.stopPropagation()
    onEscape()
  }
  // Not its first button, so that screen readers start at the beginning and a key that is still held
  // down presses nothing.
  const focus = () => element.focus({ preventScroll: true })
  layers.push(element)
  element.inert = false
  element.showPopover()
  focus()
  const cancel = whenPainted(() => {
    blockOthers()
    // Something behind the layer may have taken the focus until now.
    if (layers.at(-1) === element && !element.contains(document.activeElement)) focus()
  })
  // Catches the key even if no element has the focus, as after the focused one was removed.
  document.addEventListener("keydown", onKeyDown, true)
  return () => {
    cancel()
    document.removeEventListener("keydown", onKeyDown, true)
    layers.splice(layers.indexOf(element), 1)
    element.hidePopover()
    blockOthers()
    returnFocus()
  }
}

/** Elements with this attribute can be used while a layer is open. */
export const REACHABLE = "data-reachable"

/** The open layers, the uppermost last. */
const layers: HTMLElement[] = []

const blockOthers = () => {
  const uppermost = layers.at(-1)
  for (const element of document.body.children) {
    const isReachable = element === uppermost || element.hasAttribute(REACHABLE)
    ;(element as HTMLElement).inert = uppermost !== undefined && !isReachable
  }
}

/** The returned function gives the focus back, and the caret to its place in a text field. */
const rememberFocus = (): (() => void) => {
  const focused = document.activeElement as HTMLInputElement | null
  const { selectionStart: start, selectionEnd: end } = focused ?? {}
  // The element may be gone by then, for instance with the message that the user has deleted.
  const around = listAround(focused)
  return () => {
    focusNearest(around)
    // React restores the selection from before the commit, so set the caret after that.
    queueMicrotask(() => {
      // Only text fields have a caret.
      if (typeof start !== "number" || focused !== document.activeElement) return
      focused?.setSelectionRange(start, end ?? start)
    })
  }
}

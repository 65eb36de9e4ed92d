import { EventEmitter, type Subscription } from "@/platform/events"
// Imported first, so that the page already has its new size when the listeners below are called.
import "./visibleArea"

export type KeyboardState = {
  isShown: boolean
  /** While the keyboard is hidden, its last height. */
  height: number | undefined
}

/**
 * Browsers have no event for the on-screen keyboard. It is detected by the space that it covers.
 */
export const onKeyboardChange = (listener: (state: KeyboardState) => void): Subscription =>
  changes.addListener("change", listener)

export const getKeyboardState = (): KeyboardState => state

export const dismissKeyboard = (): void => {
  if (isTextField(document.activeElement)) document.activeElement.blur()
}

/** Whether a text field has the focus. */
export const isWriting = (): boolean => isTextField(document.activeElement)

/** Whether the on-screen keyboard would open if the element got the focus. */
export const opensKeyboard = (element: Element): boolean =>
  isTextField(element) && state.height !== undefined

/** Smaller changes are caused by the browser's own bars. */
const LEAST_HEIGHT = 100

let state: KeyboardState = { isShown: false, height: undefined }
const changes = new EventEmitter<{ change: [KeyboardState] }>()

const viewport = globalThis.visualViewport
/** The largest viewport since the device was last rotated, which is the one without a keyboard. */
let largest = { width: viewport?.width, height: viewport?.height ?? 0 }

viewport?.addEventListener("resize", () => {
  const { width, height, scale } = viewport
  // Zooming in also reduces the visible part of the page.
  if (scale !== 1) return
  const known = width === largest.width ? largest.height : 0
  largest = { width, height: Math.max(known, height) }
  const covered = Math.round(largest.height - height)
  const isShown = covered > LEAST_HEIGHT && isTextField(document.activeElement)
  if (isShown === state.isShown && (!isShown || covered === state.height)) return
  state = { isShown, height: isShown ? covered : state.height }
  changes.emit("change", state)
})

const isTextField = (element: Element | null): element is HTMLElement =>
  element instanceof HTMLInputElement ||
  element instanceof HTMLTextAreaElement ||
  (element instanceof HTMLElement && element.isContentEditable)

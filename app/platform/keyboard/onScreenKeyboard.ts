import { EventEmitter, type Subscription } from "@/platform/events"

export type KeyboardState = {
  isShown: boolean
  /** While the keyboard is hidden, that of the last time. */
  height: number | undefined
}

/** Browsers tell of the keyboard on the screen only by the room that it takes from the page. */
export const onKeyboardChange = (listener: (state: KeyboardState) => void): Subscription =>
  changes.addListener("change", listener)

export const getKeyboardState = (): KeyboardState => state

export const dismissKeyboard = (): void => {
  if (isTextField(document.activeElement)) document.activeElement.blur()
}

/** Bars of the browser that come and go are lower, keyboards higher. */
const LEAST_HEIGHT = 100

let state: KeyboardState = { isShown: false, height: undefined }
const changes = new EventEmitter<{ change: [KeyboardState] }>()

const viewport = globalThis.visualViewport
/** The largest view of the page since the device was last turned: one without a keyboard. */
let largest = { width: viewport?.width, height: viewport?.height ?? 0 }

viewport?.addEventListener("resize", () => {
  const { width, height, scale } = viewport
  // Whoever zooms in sees less of the page, without a keyboard.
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

import type { View } from "react-native"

/** The distance from where the finger was put down; negative to the left and upwards. */
export type Way = { dx: number; dy: number }

export type HoldHandlers = {
  /** Called when the view is touched. Return false to ignore the touch. */
  onStart: () => boolean
  onMove: (way: Way) => void
  onRelease: (way: Way) => void
  /** The browser has cancelled the touch, for instance because of a call or a system gesture. */
  onInterrupt: () => void
}

/**
 * Follows the finger or mouse that presses a view, even outside of it, until the returned function
 * is called. The view needs the style `touchAction: "none"`.
 */
export const followHold = (view: View, handlers: HoldHandlers): (() => void) => {
  const element = view as unknown as HTMLElement
  let start: PointerEvent | undefined
  const wayOf = ({ clientX, clientY }: PointerEvent): Way => ({
    dx: clientX - (start?.clientX ?? clientX),
    dy: clientY - (start?.clientY ?? clientY),
  })

  const events = new AbortController()
  const { signal } = events
  const follow = (
    name: "pointermove" | "pointerup" | "pointercancel",
    handle: (event: PointerEvent) => void,
  ) => {
    const check = (event: PointerEvent) => {
      if (event.pointerId === start?.pointerId) handle(event)
    }
    element.addEventListener(name, check, { signal })
  }

  element.addEventListener(
    "pointerdown",
    (event) => {
      if (start || event.button > 0 || !handlers.onStart()) return
      start = event
      element.setPointerCapture(event.pointerId)
    },
    { signal },
  )
  follow("pointermove", (event) => handlers.onMove(wayOf(event)))
  follow("pointerup", (event) => {
    const way = wayOf(event)
    start = undefined
    handlers.onRelease(way)
  })
  follow("pointercancel", () => {
    start = undefined
    handlers.onInterrupt()
  })
  // A long touch would open the context menu on phones, which cancels the touch.
  element.addEventListener("contextmenu", (event) => event.preventDefault(), { signal })
  return () => events.abort()
}

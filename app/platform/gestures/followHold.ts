import type { View } from "react-native"

/** How far the finger is from where it was put down; negative to the left and upwards. */
export type Way = { dx: number; dy: number }

export type HoldHandlers = {
  /** Called as soon as the view is touched. False leaves the touch alone. */
  onStart: () => boolean
  onMove: (way: Way) => void
  onRelease: (way: Way) => void
  /** The device has taken the finger away, for a call or a gesture of its own. */
  onInterrupt: () => void
}

/**
 * Follows the one finger, or mouse, that holds a view, wherever it goes, until the returned function
 * is called. The view needs the style `touchAction: "none"`.
 */
export const followHold = (view: View, handlers: HoldHandlers): (() => void) => {
  const element = view as unknown as HTMLElement
  let held: PointerEvent | undefined
  const wayOf = ({ clientX, clientY }: PointerEvent): Way => ({
    dx: clientX - (held?.clientX ?? clientX),
    dy: clientY - (held?.clientY ?? clientY),
  })

  const events = new AbortController()
  const { signal } = events
  const follow = (
    name: "pointermove" | "pointerup" | "pointercancel",
    handle: (event: PointerEvent) => void,
  ) => {
    const check = (event: PointerEvent) => {
      if (event.pointerId === held?.pointerId) handle(event)
    }
    element.addEventListener(name, check, { signal })
  }

  element.addEventListener(
    "pointerdown",
    (event) => {
      if (held || event.button > 0 || !handlers.onStart()) return
      held = event
      element.setPointerCapture(event.pointerId)
    },
    { signal },
  )
  follow("pointermove", (event) => handlers.onMove(wayOf(event)))
  follow("pointerup", (event) => {
    const way = wayOf(event)
    held = undefined
    handlers.onRelease(way)
  })
  follow("pointercancel", () => {
    held = undefined
    handlers.onInterrupt()
  })
  // Phones open it for a long touch, and take the finger away.
  element.addEventListener("contextmenu", (event) => event.preventDefault(), { signal })
  return () => events.abort()
}

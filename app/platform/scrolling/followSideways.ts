export type SidewaysDrag = {
  /** How far the list is scrolled; 0 at its start. */
  offset: number
  /** How far the finger has moved, to the right where it is positive. */
  dx: number
  /** Of the finger at its end, in points a millisecond. */
  speed: number
}

type Handlers = {
  /** Somebody moves the list, by finger or wheel. */
  onMove?: () => void
  onRelease: (drag: SidewaysDrag) => void
}

/** A finger that moves less taps. */
const LEAST_WAY = 10
/** Milliseconds. A finger that rested longer before it was lifted has no speed. */
const LONGEST_REST = 120

/**
 * Tells of each drag along a list that scrolls sideways, also where the list has nothing more to
 * show that way, until the returned function is called.
 */
export const followSideways = (list: unknown, { onMove, onRelease }: Handlers): (() => void) => {
  const element = list as HTMLElement
  let start: Touch | undefined
  let isDragging = false
  let trail: { x: number; time: number }[] = []

  const begin = ({ touches }: TouchEvent) => {
    start = touches.length === 1 ? touches[0] : undefined
    isDragging = false
    trail = []
  }
  const move = ({ touches, timeStamp }: TouchEvent) => {
    const finger = touches[0]
    if (!start || !finger) return
    const [dx, dy] = [finger.clientX - start.clientX, finger.clientY - start.clientY]
    if (!isDragging) {
      if (Math.hypot(dx, dy) < LEAST_WAY) return
      if (Math.abs(dy) > Math.abs(dx)) {
        start = undefined
        return
      }
      isDragging = true
      onMove?.()
    }
    trail = [...trail.slice(-4), { x: finger.clientX, time: timeStamp }]
  }
  const end = ({ timeStamp }: TouchEvent) => {
    if (!start || !isDragging) return
    const [first, last] = [trail[0]!, trail.at(-1)!]
    const hasRested = trail.length < 2 || timeStamp - last.time > LONGEST_REST
    const speed = hasRested ? 0 : (last.x - first.x) / (last.time - first.time)
    const dx = last.x - start.clientX
    start = undefined
    onRelease({ offset: element.scrollLeft, dx, speed })
  }

  const events = new AbortController()
  const options = { signal: events.signal, passive: true }
  element.addEventListener("touchstart", begin, options)
  element.addEventListener("touchmove", move, options)
  element.addEventListener("touchend", end, options)
  element.addEventListener("wheel", () => onMove?.(), options)
  return () => events.abort()
}

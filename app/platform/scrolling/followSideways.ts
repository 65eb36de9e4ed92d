export type SidewaysDrag = {
  /** How far the list is scrolled; 0 at its start. */
  offset: number
  /** How far the finger has moved; positive to the right. */
  dx: number
  /** The final speed of the finger in pixels per millisecond. */
  speed: number
}

type Handlers = {
  /** The user scrolls the list with a finger or the wheel. */
  onMove?: () => void
  onRelease: (drag: SidewaysDrag) => void
}

/** Smaller movements are taps. */
const MIN_DISTANCE = 10
/** In milliseconds. If the finger rested longer before it was lifted, its speed is 0. */
const LONGEST_REST = 120

/**
 * Reports each drag on a horizontal list until the returned function is called, even if the list
 * can't scroll any further.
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
      if (Math.hypot(dx, dy) < MIN_DISTANCE) return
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

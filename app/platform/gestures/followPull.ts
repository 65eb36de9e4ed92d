export type PullHandlers = {
  /** Called with the distance that the finger has moved down. */
  onMove: (distance: number) => void
  /** The finger was lifted. The distance is 0 if the browser has cancelled the touch. */
  onEnd: (distance: number) => void
}

/** Smaller movements can still be a tap. */
const MIN_DISTANCE = 4

/**
 * Reports when a finger pulls down a vertical list that is at its top, until the returned function
 * is called.
 */
export const followPull = (list: unknown, { onMove, onEnd }: PullHandlers): (() => void) => {
  const element = list as HTMLElement
  let start: Touch | undefined
  let distance: number | undefined

  const begin = ({ touches }: TouchEvent) => {
    start = touches.length === 1 && element.scrollTop <= 0 ? touches[0] : undefined
  }
  const move = (event: TouchEvent) => {
    const [finger] = event.touches
    if (!start || !finger) return
    const [dx, dy] = [finger.clientX - start.clientX, finger.clientY - start.clientY]
    if (distance === undefined) {
      if (Math.hypot(dx, dy) < MIN_DISTANCE) return
      if (dy < Math.abs(dx) || !event.cancelable) {
        start = undefined
        return
      }
    }
    // Otherwise the browser would reload the page or cancel the touch.
    event.preventDefault()
    distance = Math.max(0, dy)
    onMove(distance)
  }
  const end = ({ type }: { type: string }) => {
    start = undefined
    if (distance === undefined) return
    const reached = type === "touchend" ? distance : 0
    distance = undefined
    onEnd(reached)
  }

  const events = new AbortController()
  const { signal } = events
  element.addEventListener("touchstart", begin, { signal, passive: true })
  element.addEventListener("touchmove", move, { signal, passive: false })
  element.addEventListener("touchend", end, { signal })
  element.addEventListener("touchcancel", end, { signal })
  return () => events.abort()
}

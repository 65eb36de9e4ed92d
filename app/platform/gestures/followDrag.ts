import type { View } from "react-native"

export type DragHandlers = {
  /** Called with the finger's distance from the top of the window. */
  onMove: (y: number) => void
  /** The finger was lifted, or the browser has cancelled the touch. */
  onEnd: () => void
}

/** Smaller movements can still be a tap. */
const MIN_DISTANCE = 2

/**
 * Reports vertical drags on a view until the returned function is called. If an element inside can
 * scroll in that direction, it is scrolled instead. Only for touches, so that a mouse can select
 * text.
 */
export const followDrag = (view: View, { onMove, onEnd }: DragHandlers): (() => void) => {
  const element = view as unknown as HTMLElement
  let start: Touch | undefined
  let isDragging = false

  const begin = ({ touches }: TouchEvent) => {
    start = touches.length === 1 ? touches[0] : undefined
  }
  const move = (event: TouchEvent) => {
    const [finger] = event.touches
    if (!start || !finger) return
    if (!isDragging) {
      const [dx, dy] = [finger.clientX - start.clientX, finger.clientY - start.clientY]
      if (Math.max(Math.abs(dx), Math.abs(dy)) <= MIN_DISTANCE) return
      if (!event.cancelable || canScroll(event.target as Element, element, -dy)) {
        start = undefined
        return
      }
      isDragging = true
    }
    event.preventDefault()
    onMove(finger.clientY)
  }
  const end = () => {
    start = undefined
    if (!isDragging) return
    isDragging = false
    onEnd()
  }

  const events = new AbortController()
  const { signal } = events
  element.addEventListener("touchstart", begin, { signal, passive: true })
  element.addEventListener("touchmove", move, { signal, passive: false })
  element.addEventListener("touchend", end, { signal })
  element.addEventListener("touchcancel", end, { signal })
  return () => {
    events.abort()
    end()
  }
}

/** Whether an element between the touched one and the view can still scroll in that direction. */
const canScroll = (touched: Element, view: Element, by: number): boolean => {
  for (let element: Element | null = touched; element; element = element.parentElement) {
    const { scrollTop, scrollHeight, clientHeight } = element
    const isScroller = getComputedStyle(element).overflowY === "auto"
    const rest = by > 0 ? scrollHeight - clientHeight - scrollTop : scrollTop
    if (isScroller && rest >= 1) return true
    if (element === view) return false
  }
  return false
}

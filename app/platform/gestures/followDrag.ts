import type { View } from "react-native"

export type DragHandlers = {
  /** Called with the finger's distance from the top of the window. */
  onMove: (y: number) => void
  /** The finger was lifted, or the browser has taken it away. */
  onEnd: () => void
}

/** A finger that moves less may still tap. */
const LEAST_WAY = 2

/**
 * Lets a finger draw a view up or down, until the returned function is called. What lies inside and
 * can be scrolled that way is scrolled instead. A mouse goes on selecting text.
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
      if (Math.max(Math.abs(dx), Math.abs(dy)) <= LEAST_WAY) return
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

/** Whether anything between the touched element and the view has more to show that way. */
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

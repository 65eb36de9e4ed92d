import type { View } from "react-native"
import { isOnSlider } from "./isOnSlider"

/** A finger that goes sideways: where it was put down, and how far it has come since. */
export type Swipe = { startX: number; dx: number }

/**
 * Keeps the browser from scrolling with the swipes that a view `takes`, until the returned function
 * is called. The style `touchAction` can't do that where only a part of the view takes them.
 */
export const holdSwipes = (view: View, takes: (swipe: Swipe) => boolean): (() => void) => {
  const element = view as unknown as HTMLElement
  let start: Touch | undefined
  let isHeld = false

  const begin = (event: TouchEvent) => {
    start = event.touches.length === 1 && !isOnSlider(event) ? event.touches[0] : undefined
    isHeld = false
  }
  const move = (event: TouchEvent) => {
    const [finger] = event.touches
    if (start && finger) {
      const [dx, dy] = [finger.clientX - start.clientX, finger.clientY - start.clientY]
      isHeld = Math.abs(dx) > 1.5 * Math.abs(dy) && takes({ startX: start.clientX, dx })
      // Browsers let a page decide on the first movement only.
      start = undefined
    }
    if (isHeld && event.cancelable) event.preventDefault()
  }
  const events = new AbortController()
  const { signal } = events
  element.addEventListener("touchstart", begin, { signal, passive: true })
  element.addEventListener("touchmove", move, { signal, passive: false })
  return () => events.abort()
}

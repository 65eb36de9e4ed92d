import type { View } from "react-native"
import { isOnSlider } from "./isOnSlider"

/** A horizontal swipe: where it began, and how far the finger has moved. */
export type Swipe = { startX: number; dx: number }

/**
 * Prevents the browser from scrolling during the swipes that a view `takes`, until the returned
 * function is called. The style `touchAction` can't do this if the view only takes some of the
 * swipes.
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
      // Browsers only let a page prevent scrolling at the first movement.
      start = undefined
    }
    if (isHeld && event.cancelable) event.preventDefault()
  }
  // Rows of long lists use this, and an `AbortController` for each would slow down scrolling.
  element.addEventListener("touchstart", begin, PASSIVE)
  element.addEventListener("touchmove", move, NOT_PASSIVE)
  return () => {
    element.removeEventListener("touchstart", begin)
    element.removeEventListener("touchmove", move)
  }
}

const PASSIVE = { passive: true }
const NOT_PASSIVE = { passive: false }

import { useSyncExternalStore } from "react"

/**
 * How much of the page the keyboard covers. Nothing, where the browser makes the page smaller
 * instead; Apple's don't.
 */
export const useCoveredHeight = (): number => useSyncExternalStore(follow, getCoveredHeight)

const getCoveredHeight = (): number => {
  const { height, scale } = window.visualViewport ?? { height: window.innerHeight, scale: 1 }
  // Whoever zooms in sees less of the page, without a keyboard.
  return scale === 1 ? Math.max(0, Math.round(window.innerHeight - height)) : 0
}

const follow = (listener: () => void) => {
  window.visualViewport?.addEventListener("resize", listener)
  return () => window.visualViewport?.removeEventListener("resize", listener)
}

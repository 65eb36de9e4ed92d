import { useSyncExternalStore } from "react"

/**
 * The height of the page that the keyboard covers. Zero in browsers that resize the page instead,
 * which iOS doesn't.
 */
export const useCoveredHeight = (): number => useSyncExternalStore(follow, getCoveredHeight)

const getCoveredHeight = (): number => {
  const { height, scale } = window.visualViewport ?? { height: window.innerHeight, scale: 1 }
  // Zooming in also reduces the visible part of the page.
  return scale === 1 ? Math.max(0, Math.round(window.innerHeight - height)) : 0
}

const follow = (listener: () => void) => {
  window.visualViewport?.addEventListener("resize", listener)
  return () => window.visualViewport?.removeEventListener("resize", listener)
}

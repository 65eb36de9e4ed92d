import { useSyncExternalStore } from "react"

/** How far notch, status bar and home indicator reach into the page, in pixels. */
export type Insets = { top: number; right: number; bottom: number; left: number }

/**
 * For positions that are calculated in code. Styles can use `env(safe-area-inset-top)` and, for the
 * bottom, `var(--bottom-inset)` directly.
 */
export const useSafeArea = (): Insets => useSyncExternalStore(follow, getInsets)

let insets: Insets | undefined

const getInsets = (): Insets => {
  insets ??= measure()
  return insets
}

/** Browsers only reveal the insets to styles, so they are read from an element that uses them. */
const measure = (): Insets => {
  const sample = document.createElement("div")
  sample.style.padding =
    "env(safe-area-inset-top) env(safe-area-inset-right) var(--bottom-inset) env(safe-area-inset-left)"
  document.documentElement.append(sample)
  const style = getComputedStyle(sample)
  const entries = SIDES.map((side) => [side, Number.parseFloat(style[PADDING[side]])])
  sample.remove()
  return Object.fromEntries(entries)
}

const PADDING = {
  top: "paddingTop",
  right: "paddingRight",
  bottom: "paddingBottom",
  left: "paddingLeft",
} as const
const SIDES = ["top", "right", "bottom", "left"] as const

const follow = (listener: () => void) => {
  const update = () => {
    const measured = measure()
    if (SIDES.some((side) => measured[side] !== insets?.[side])) insets = measured
    listener()
  }
  visualViewport?.addEventListener("resize", update)
  return () => visualViewport?.removeEventListener("resize", update)
}

/*
 * Lets a test play the navigator: components inside `CoverableScreen` get a navigation object
 * whose focus and blur are driven by `coverScreen`. The flag and the listeners belong to the
 * module, so they outlast a single render.
 */
import { NavigationContext } from "@react-navigation/core"
import type { ContextType, ReactNode } from "react"
import { noop } from "@/foundation"

/** For browser tests: a screen that `coverScreen` covers by another one, and shows again. */
export const CoverableScreen = ({ children }: { children: ReactNode }) => (
  <NavigationContext value={navigation}>{children}</NavigationContext>
)

export const coverScreen = (isCovered: boolean): void => {
  // Changes first, so that a listener that calls `isFocused` gets the new state.
  isFocused = !isCovered
  for (const listener of listeners[isCovered ? "blur" : "focus"]) listener()
}

let isFocused = true
const listeners = { focus: new Set<() => void>(), blur: new Set<() => void>() }

const navigation = {
  isFocused: () => isFocused,
  setParams: noop,
  addListener: (event: "focus" | "blur", listener: () => void) => {
    listeners[event].add(listener)
    return () => listeners[event].delete(listener)
  },
} as unknown as ContextType<typeof NavigationContext>

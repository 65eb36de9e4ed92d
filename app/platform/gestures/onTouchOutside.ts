import type { View } from "react-native"

/**
 * Calls the function when anything outside of the view is touched or clicked, until the returned
 * function is called.
 */
export const onTouchOutside = (view: View, run: () => void): (() => void) => {
  const element = view as unknown as Element
  const check = ({ target }: Event) => {
    if (!element.contains(target as Node)) run()
  }
  document.addEventListener("pointerdown", check, { capture: true })
  return () => document.removeEventListener("pointerdown", check, { capture: true })
}

import { type RefObject, useEffect, useLayoutEffect, useRef } from "react"
import type { View } from "react-native"
import { opensKeyboard } from "@/platform/keyboard"

/**
 * Moves the focus into a screen when it opens, and back to where it was when the screens above have
 * closed. Otherwise, users of a keyboard or a screen reader would start at the top of the page after
 * each navigation.
 *
 * @param opening milliseconds until an opening screen takes the focus, unless one of its elements
 * has it by then. A text field of the covered screen keeps the on-screen keyboard open until then.
 */
export const useKeyboardFocus = (isCovered: boolean, opening: number): RefObject<View | null> => {
  const view = useRef<View>(null)
  const focused = useRef<HTMLElement>(undefined)
  useLayoutEffect(() => {
    const screen = view.current as unknown as HTMLElement
    const { activeElement } = document
    if (isCovered && screen.contains(activeElement)) focused.current = activeElement as HTMLElement
  }, [isCovered])

  useEffect(() => {
    if (isCovered) return
    const screen = view.current as unknown as HTMLElement
    const focus = () => {
      if (screen.contains(document.activeElement)) return
      const known = focused.current
      if (known?.isConnected && !opensKeyboard(known)) known.focus({ preventScroll: true })
      if (!screen.contains(document.activeElement)) screen.focus({ preventScroll: true })
    }
    if (focused.current) return focus()
    const timer = setTimeout(focus, opening)
    return () => clearTimeout(timer)
  }, [isCovered, opening])
  return view
}

import { useCallback, useRef } from "react"
import { useFocusEffect } from "./screen"

/** Closes a screen with Escape. For screens that are shown like a dialog above the others. */
export const useEscape = (close: () => void): void => {
  const latest = useRef(close)
  latest.current = close
  useFocusEffect(
    useCallback(() => {
      const onKeyDown = ({ key }: KeyboardEvent) => {
        if (key === "Escape") latest.current()
      }
      // Dialogs above the screen stop their key events, so this listener doesn't receive them.
      window.addEventListener("keydown", onKeyDown)
      return () => window.removeEventListener("keydown", onKeyDown)
    }, []),
  )
}

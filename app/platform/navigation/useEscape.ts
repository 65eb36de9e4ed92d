import { useCallback, useRef } from "react"
import { useFocusEffect } from "./screen"

/** For a screen that lies above the others like a dialog: the key closes it. */
export const useEscape = (close: () => void): void => {
  const latest = useRef(close)
  latest.current = close
  useFocusEffect(
    useCallback(() => {
      const onKeyDown = ({ key }: KeyboardEvent) => {
        if (key === "Escape") latest.current()
      }
      // What lies above the screen keeps its keys to itself.
      window.addEventListener("keydown", onKeyDown)
      return () => window.removeEventListener("keydown", onKeyDown)
    }, []),
  )
}

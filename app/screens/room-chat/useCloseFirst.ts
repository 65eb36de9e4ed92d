import { useCallback } from "react"
import { useFocusEffect, useLatest } from "@/data/hooks"
import { interceptBack, useEscape } from "@/platform/navigation"

/** While something is open within the screen, back and Escape close that and not the screen. */
export const useCloseFirst = (isOpen: boolean, close: () => void): void => {
  const latest = useLatest(close)
  useFocusEffect(
    useCallback(
      () => (isOpen ? interceptBack(() => latest.current()) : undefined),
      [isOpen, latest],
    ),
  )
  useEscape(() => {
    if (isOpen) close()
  })
}

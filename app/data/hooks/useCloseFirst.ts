import { useEffect } from "react"
import { interceptBack, useEscape, useScreenFocus } from "@/platform/navigation"
import { useLatest } from "./useLatest"

/**
 * While an element such as a menu is open, going back and Escape close it instead of the screen.
 */
export const useCloseFirst = (isOpen: boolean, close: () => void): void => {
  const latest = useLatest(close)
  const { isFocused } = useScreenFocus()
  // Stay registered while another screen covers this one: browsers skip history entries that are
  // added without a click, so registering again after returning would not work.
  useEffect(
    () => (isOpen ? interceptBack(() => latest.current(), "content", isFocused) : undefined),
    [isOpen, latest, isFocused],
  )
  useEscape(() => {
    if (isOpen) close()
  })
}

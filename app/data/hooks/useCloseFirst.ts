import { useEffect } from "react"
import { interceptBack, useEscape } from "@/platform/navigation"
import { useLatest } from "./useLatest"

/** While something is open within the screen, back and Escape close that and not the screen. */
export const useCloseFirst = (isOpen: boolean, close: () => void): void => {
  const latest = useLatest(close)
  // Also while another screen lies above: a browser passes over what is added after a return.
  useEffect(() => (isOpen ? interceptBack(() => latest.current()) : undefined), [isOpen, latest])
  useEscape(() => {
    if (isOpen) close()
  })
}

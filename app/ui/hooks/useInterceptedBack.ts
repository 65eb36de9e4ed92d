import { useEffect } from "react"
import { interceptBack, useScreenKey } from "@/platform/navigation"
import { useLatest } from "./useLatest"

/**
 * While `isOpen` is true, going back calls the function instead of closing the screen, unless another
 * screen covers it.
 */
export const useInterceptedBack = (isOpen: boolean, onBack: () => void): void => {
  const latest = useLatest(onBack)
  const screen = useScreenKey()
  // Stay registered while another screen covers this one: browsers skip history entries that are
  // added without a click, so registering again after returning would not work.
  useEffect(
    () => (isOpen ? interceptBack(() => latest.current(), "content", screen) : undefined),
    [isOpen, latest, screen],
  )
}

import { useEffect, useRef } from "react"
import { useCloseScreen } from "@/platform/navigation"

/**
 * Closes the screen of a form for users who may not use it, since everybody can open its address.
 * Somebody who loses the permission later keeps what they have entered; then the service refuses it.
 *
 * @param isAllowed undefined while it isn't known yet
 */
export const useAccess = (isAllowed: boolean | undefined): boolean => {
  const isGranted = useRef(false)
  isGranted.current ||= isAllowed === true
  const isRefused = isAllowed === false && !isGranted.current
  const close = useCloseScreen()
  useEffect(() => {
    if (isRefused) close()
  }, [isRefused, close])
  return isGranted.current
}

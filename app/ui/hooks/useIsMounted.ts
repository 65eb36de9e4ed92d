import { useCallback, useEffect, useRef } from "react"

/**
 * Returns a function that tells whether the component is still there. Work that takes a while asks it
 * before it goes on, because the user may have closed the screen.
 */
export const useIsMounted = (): (() => boolean) => {
  const isMounted = useRef(false)
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
    }
  }, [])
  return useCallback(() => isMounted.current, [])
}

import { useEscape } from "@/platform/navigation"
import { useInterceptedBack } from "./useInterceptedBack"

/**
 * While an element such as a menu is open, going back and Escape close it instead of the screen.
 */
export const useCloseFirst = (isOpen: boolean, close: () => void): void => {
  useInterceptedBack(isOpen, close)
  useEscape(() => {
    if (isOpen) close()
  })
}

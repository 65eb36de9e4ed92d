import { type RefObject, useEffect } from "react"
import type { TextInput } from "react-native"
import { isIOS } from "@/platform/device"
import { useScreenFocus } from "@/platform/navigation"

/** In milliseconds. By then, the next screen is open. */
const DELAY = 500

/**
 * Removes the focus when the user leaves the screen. Otherwise iOS keeps the keyboard open over the
 * next one.
 */
export const useBlurWithScreen = (field: RefObject<TextInput | null>): void => {
  const focus = useScreenFocus()
  useEffect(() => {
    if (!isIOS) return
    return focus.follow((isFocused) => {
      if (!isFocused) setTimeout(() => field.current?.blur(), DELAY)
    })
  }, [field, focus])
}

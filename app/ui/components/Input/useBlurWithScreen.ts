import { type RefObject, useEffect } from "react"
import type { TextInput } from "react-native"
import { isIOS } from "@/platform/device"
import { useScreenFocus } from "@/platform/navigation"

/** Milliseconds, in which the next screen has come. */
const DELAY = 500

/** Apple's devices would keep the keyboard open over the screen that comes next. */
export const useBlurWithScreen = (field: RefObject<TextInput | null>): void => {
  const focus = useScreenFocus()
  useEffect(() => {
    if (!isIOS) return
    return focus.follow((isFocused) => {
      if (!isFocused) setTimeout(() => field.current?.blur(), DELAY)
    })
  }, [field, focus])
}

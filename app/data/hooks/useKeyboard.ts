import { useEffect, useState } from "react"
import { isIOS } from "@/platform/device"
import { getKeyboardState, onKeyboardChange } from "@/platform/keyboard"
import { useLatest } from "./useLatest"

type KeyboardHandlers = {
  keyboardDidShown?: () => void
  keyboardDidHide?: () => void
  /** Like the next one called on Apple's devices only. */
  keyboardWillShown?: () => void
  keyboardWillHide?: () => void
}

/** The keyboard on the screen. Its height stays known when it hides. */
export const useKeyboard = (handlers: KeyboardHandlers = {}) => {
  const latest = useLatest(handlers)
  const [{ isShown, height }, setState] = useState(getKeyboardState)
  useEffect(
    () =>
      // A browser tells of the keyboard when it moves, so that it will be there and is there at once.
      onKeyboardChange((state) => {
        setState(state)
        const { keyboardWillShown, keyboardWillHide, keyboardDidShown, keyboardDidHide } =
          latest.current
        if (isIOS) (state.isShown ? keyboardWillShown : keyboardWillHide)?.()
        ;(state.isShown ? keyboardDidShown : keyboardDidHide)?.()
      }).remove,
    [latest],
  )
  return { height, opened: isShown, willOpen: isIOS && isShown }
}

import { useEffect, useState } from "react"
import { isIOS } from "@/platform/device"
import { getKeyboardState, onKeyboardChange } from "@/platform/keyboard"
import { useLatest } from "./useLatest"

type KeyboardHandlers = {
  keyboardDidShown?: () => void
  keyboardDidHide?: () => void
  /** This and the next callback are only called on Apple devices. */
  keyboardWillShown?: () => void
  keyboardWillHide?: () => void
}

/** The state of the on-screen keyboard. The height is kept when the keyboard closes. */
export const useKeyboard = (handlers: KeyboardHandlers = {}) => {
  const latest = useLatest(handlers)
  const [{ isShown, height }, setState] = useState(getKeyboardState)
  useEffect(
    () =>
      // Browsers report the keyboard only once, so both the "will" and the "did" callbacks are
      // called.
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

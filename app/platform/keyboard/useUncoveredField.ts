import { useEffect } from "react"
import { onKeyboardChange } from "./onScreenKeyboard"
import { showFocusedField } from "./showFocusedField"

/** Scrolls to the field that the user types in when the keyboard covers it. */
export const useUncoveredField = (): void => {
  useEffect(() => onKeyboardChange(({ isShown }) => isShown && showFocusedField()).remove, [])
}

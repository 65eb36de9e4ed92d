/*
 * Keeps whether a menu is visible, together with the point and the element of the press that
 * opened it.
 */
import { useCallback, useMemo, useState } from "react"
import type { GestureResponderEvent } from "react-native"
import { hapticTrigger } from "@/foundation"
import { getPressedElement, getPressPoint, type PressPoint } from "@/platform/inputs"
import { dismissKeyboard } from "@/platform/keyboard"

/** A menu that opens at the position of the press. */
export const useMenuPopup = () => {
  const [state, setState] = useState<MenuState>(CLOSED)
  const open = useCallback((event?: GestureResponderEvent) => {
    dismissKeyboard()
    hapticTrigger()
    // Without an event, for example when code opens the menu, the data is empty and has no
    // position.
    const data = event && { ...getPressPoint(event), opener: getPressedElement(event) }
    setState({ isVisible: true, data: data ?? {} })
  }, [])
  const close = useCallback(() => setState(CLOSED), [])
  return useMemo(() => ({ ...state, open, close }), [state, open, close])
}

type MenuState = { isVisible: boolean; data: Partial<PressPoint> & { opener?: Element } }

/**
 * One shared object, so closing a closed menu changes nothing and draws nothing.
 */
const CLOSED: MenuState = { isVisible: false, data: {} }

import { useCallback, useMemo, useState } from "react"
import type { GestureResponderEvent } from "react-native"
import { hapticTrigger } from "@/foundation"
import { getPressPoint, type PressPoint } from "@/platform/inputs"
import { dismissKeyboard } from "@/platform/keyboard"

/** A menu that opens at the position of the press. */
export const useMenuPopup = () => {
  const [state, setState] = useState<{ isVisible: boolean; data: Partial<PressPoint> }>(CLOSED)
  const open = useCallback((event?: GestureResponderEvent) => {
    dismissKeyboard()
    hapticTrigger()
    setState({ isVisible: true, data: event ? getPressPoint(event) : {} })
  }, [])
  const close = useCallback(() => setState(CLOSED), [])
  return useMemo(() => ({ ...state, open, close }), [state, open, close])
}

const CLOSED = { isVisible: false, data: {} }

import { useLayoutEffect, useRef } from "react"
import { View } from "react-native"

/**
 * A placeholder for the content of a screen that opens. Until the content replaces it, the screen
 * below stays visible, because an empty screen would flash.
 */
export const ScreenBelow = () => {
  const view = useRef<View>(null)
  useLayoutEffect(() => {
    const element = view.current as unknown as HTMLElement
    const screen = element.closest<HTMLElement>("main")
    if (!screen) return
    screen.style.backgroundColor = "transparent"
    return () => {
      screen.style.backgroundColor = ""
    }
  }, [])
  return <View ref={view} />
}

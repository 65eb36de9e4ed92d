import { useLayoutEffect, useRef } from "react"
import { View } from "react-native"

/**
 * While it is rendered, the screen around it has no background, and the one below stays visible.
 *
 * @param onMissing called before the next paint if no other screen is visible
 */
export const ScreenBelow = ({ onMissing }: { onMissing: () => void }) => {
  const view = useRef<View>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the screen opens
  useLayoutEffect(() => {
    const screen = (view.current as unknown as HTMLElement).closest<HTMLElement>("main")
    const below = screen?.previousElementSibling as HTMLElement | null | undefined
    if (!screen || !below || getComputedStyle(below).visibility === "hidden") return onMissing()
    screen.style.backgroundColor = "transparent"
    below.style.visibility = "visible"
    return () => {
      screen.style.backgroundColor = ""
      below.style.visibility = ""
    }
  }, [])
  return <View ref={view} />
}

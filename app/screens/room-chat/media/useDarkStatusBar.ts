import { useCallback } from "react"
import { pushStatusBarColor } from "@/platform/device"
import { useFocusEffect } from "@/platform/navigation"

/** Makes the status bar black while the screen has the focus. */
export const useDarkStatusBar = (): void =>
  useFocusEffect(useCallback(() => pushStatusBarColor("#000"), []))

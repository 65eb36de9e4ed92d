import { useCallback } from "react"
import { useFocusEffect } from "@/data/hooks"
import { pushStatusBarColor } from "@/platform/device"

/** Makes the status bar black while the screen has the focus. */
export const useDarkStatusBar = (): void =>
  useFocusEffect(useCallback(() => pushStatusBarColor("#000"), []))

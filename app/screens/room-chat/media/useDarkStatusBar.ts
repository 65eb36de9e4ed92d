import { useCallback } from "react"
import { useFocusEffect } from "@/data/hooks"
import { pushStatusBarColor } from "@/platform/device"

/** While the screen is the uppermost one, its black goes up to the edge of the device. */
export const useDarkStatusBar = (): void =>
  useFocusEffect(useCallback(() => pushStatusBarColor("#000"), []))

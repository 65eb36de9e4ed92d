import { useLayoutEffect } from "react"
import { showFocusedField } from "./showFocusedField"
import { useCoveredHeight } from "./useCoveredHeight"

/** Scrolls to the field that the user types in when the keyboard covers it. */
export const useUncoveredField = (): void => {
  const coveredHeight = useCoveredHeight()
  useLayoutEffect(() => {
    if (coveredHeight > 0) showFocusedField()
  }, [coveredHeight])
}

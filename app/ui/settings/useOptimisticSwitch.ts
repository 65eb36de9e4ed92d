import { useRef, useState } from "react"
import { ignoreUnreachable } from "@/platform/analytics"

/**
 * Returns the state to show, and a function to toggle it. The new state is shown at once. After
 * saving it, or if that fails, `value` is shown again.
 */
export const useOptimisticSwitch = (
  value: boolean,
  save: (isOn: boolean) => unknown,
): readonly [isOn: boolean, toggle: () => void] => {
  const [wanted, setWanted] = useState<boolean>()
  const isOn = wanted ?? value
  const latest = useRef(isOn)
  const isSaving = useRef(false)

  const toggle = async () => {
    latest.current = !isOn
    setWanted(!isOn)
    // Send only one request at a time, because the server could receive two in the wrong order.
    if (isSaving.current) return
    isSaving.current = true
    let saved = isOn
    try {
      while (saved !== latest.current) {
        const next = latest.current
        await save(next)
        saved = next
      }
    } catch (error) {
      // The switch moves back, which shows the user that saving failed.
      ignoreUnreachable("save a switch")(error)
    }
    isSaving.current = false
    setWanted(undefined)
  }
  return [isOn, toggle]
}

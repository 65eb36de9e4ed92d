import { useRef, useState } from "react"

/**
 * The state to show, and what a press does. Until the new state is saved, the switch shows what the
 * user wants; afterwards, or if saving fails, it shows `value` again.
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
    // One request at a time: the service could receive two in the wrong order.
    if (isSaving.current) return
    isSaving.current = true
    let saved = isOn
    try {
      while (saved !== latest.current) {
        const next = latest.current
        await save(next)
        saved = next
      }
    } catch {
      // The switch moves back, which tells the user.
    }
    isSaving.current = false
    setWanted(undefined)
  }
  return [isOn, toggle]
}

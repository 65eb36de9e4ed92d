import { useCallback, useRef, useState } from "react"

/**
 * Like `useState`. The function in the third place returns the newest value, while the first one is
 * that of the last render.
 */
export const useNewest = <Value>(
  first: Value,
): [value: Value, change: (next: Value) => void, getNewest: () => Value] => {
  const [value, setValue] = useState(first)
  const newest = useRef(first)
  const change = useCallback((next: Value) => {
    newest.current = next
    setValue(next)
  }, [])
  const getNewest = useCallback(() => newest.current, [])
  return [value, change, getNewest]
}

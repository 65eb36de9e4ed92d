import { useEffect, useMemo } from "react"
import { useLatest } from "./useLatest"

type Debounced<Values extends unknown[]> = ((...values: Values) => void) & { cancel: () => void }

/**
 * Runs the handler once, `delay` milliseconds after the last call, with the arguments of that call.
 */
export const useDebouncedCallback = <Values extends unknown[]>(
  handler: (...values: Values) => void,
  delay: number,
): Debounced<Values> => {
  const latest = useLatest(handler)
  const debounced = useMemo(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const cancel = () => clearTimeout(timer)
    const call = (...values: Values) => {
      cancel()
      timer = setTimeout(() => latest.current(...values), delay)
    }
    return Object.assign(call, { cancel })
  }, [latest, delay])
  useEffect(() => debounced.cancel, [debounced])
  return debounced
}

import { useCallback, useEffect } from "react"
import { useFocusEffect } from "@/platform/navigation"
import { useLatest } from "./useLatest"

type IntervalOptions = {
  /** Also call the callback immediately. */
  immediately?: boolean
  /** The callback is only called if this is true. */
  enable?: boolean
  /** Pause while the screen doesn't have the focus. */
  isFocusEffect?: boolean
}

/**
 * Calls the callback every `delay` milliseconds. The interval restarts when a dependency changes.
 */
export const useInterval = (
  callback: () => void,
  delay: number | null,
  { immediately, enable, isFocusEffect }: IntervalOptions = { isFocusEffect: true },
  deps: readonly unknown[] = [],
): void => {
  const latest = useLatest(callback)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller adds dependencies
  const start = useCallback(() => {
    if (!enable || delay === null) return undefined
    const timer = setInterval(() => latest.current(), delay)
    if (immediately) latest.current()
    return () => clearInterval(timer)
  }, [enable, delay, immediately, ...deps])

  useFocusEffect(isFocusEffect ? start : IDLE)
  useEffect(() => (isFocusEffect ? undefined : start()), [isFocusEffect, start])
}

const IDLE = () => undefined

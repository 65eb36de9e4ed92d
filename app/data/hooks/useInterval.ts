import { useCallback, useEffect } from "react"
import { useFocusEffect } from "@/platform/navigation"
import { useLatest } from "./useLatest"

type IntervalOptions = {
  /** Call once at the start too. */
  immediately?: boolean
  /** Without it nothing is called. */
  enable?: boolean
  /** Rest while the screen lacks the focus. */
  isFocusEffect?: boolean
}

/** Calls the callback every `delay` milliseconds. It starts anew when a watched value changes. */
export const useInterval = (
  callback: () => void,
  delay: number | null,
  { immediately, enable, isFocusEffect }: IntervalOptions = { isFocusEffect: true },
  deps: readonly unknown[] = [],
): void => {
  const latest = useLatest(callback)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names some of them
  const start = useCallback(() => {
    if (!enable || delay === null) return undefined
    const timer = setInterval(() => latest.current(), delay)
    if (immediately) latest.current()
    return () => clearInterval(timer)
  }, [enable, delay, immediately, ...deps])

  useFocusEffect(isFocusEffect ? start : REST)
  useEffect(() => (isFocusEffect ? undefined : start()), [isFocusEffect, start])
}

const REST = () => undefined

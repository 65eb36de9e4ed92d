import { addMilliseconds, addSeconds, format as formatDate, startOfToday } from "date-fns"
import { useEffect, useState } from "react"
import { isAndroid } from "@/platform/device"
import { Text } from "../components/Text"
import { useLatest } from "../hooks"
import { type StyleOverride, useStyles } from "../theme"

/** A clock that counts up to a limit, or down from it. It starts on mount. */
export const Timer = ({
  limit = 0,
  isCountDown = false,
  format = isAndroid ? "mm:ss" : "mm:ss,SS",
  onStep,
  onFinish,
  onMount,
  style,
}: TimerProps) => {
  const [styles] = useStyles([{}, { style }])
  const [initialDate] = useState(() => addSeconds(startOfToday(), isCountDown ? limit : 0))
  const [currentDate, setCurrentDate] = useState(initialDate)
  const latest = useLatest({ limit, onStep, onFinish, onMount })

  useEffect(() => {
    const startedAt = Date.now()
    const stop = () => clearInterval(ticks)
    const ticks = setInterval(() => {
      const { limit, onStep, onFinish } = latest.current
      // Use the system time, because browsers slow down timers in background tabs.
      const elapsed = Math.round((Date.now() - startedAt) / TICK)
      const last = Math.floor((limit * 1000) / TICK)
      const shown = Math.min(elapsed, last) * TICK
      const next = addMilliseconds(initialDate, isCountDown ? -shown : shown)
      setCurrentDate(next)
      if (elapsed <= last) return onStep?.({ currentDate: next, initialDate, stop })
      stop()
      onFinish?.()
    }, TICK)
    latest.current.onMount?.({ stop })
    return stop
  }, [initialDate, isCountDown, latest])

  return (
    <Text role="timer" style={styles.style}>
      {formatDate(currentDate, format)}
    </Text>
  )
}

export type TimerProps = {
  /** In seconds. */
  limit?: number
  isCountDown?: boolean
  /** A date-fns pattern for the time since midnight, such as "mm:ss". */
  format?: string
  onStep?: (step: { currentDate: Date; initialDate: Date; stop: () => void }) => void
  onFinish?: () => void
  onMount?: (timer: { stop: () => void }) => void
  style?: StyleOverride
}

const TICK = isAndroid ? 1000 : 90

import { useEffect, useMemo, useState } from "react"
import { runAfter } from "@/platform/appState"
import { useLatest } from "./useLatest"

type StopwatchOptions = {
  /** In seconds. Without a limit, the stopwatch runs until it is stopped. */
  limit?: number
  /** Called when the limit is reached. */
  onFinish?: () => void
}

/** Counts milliseconds and updates with every frame. */
export const useStopwatch = (options: StopwatchOptions = {}) => {
  const latest = useLatest(options)
  const [{ elapsed, startTime }, setCount] = useState<Count>({ elapsed: 0 })
  const controls = useMemo(() => {
    let stopTimers: (() => void) | undefined
    const stop = () => {
      stopTimers?.()
      stopTimers = undefined
    }
    const start = () => {
      stop()
      const startTime = new Date()
      const show = () => setCount({ elapsed: Date.now() - startTime.getTime(), startTime })
      setCount({ elapsed: 0, startTime })

      let frame = requestAnimationFrame(function tick() {
        show()
        frame = requestAnimationFrame(tick)
      })
      // There are no frames while the page is hidden, so a timer checks the limit.
      const { limit } = latest.current
      const end = limit
        ? runAfter(limit * 1000, () => {
            stop()
            latest.current.onFinish?.()
            show()
          })
        : undefined
      stopTimers = () => {
        cancelAnimationFrame(frame)
        end?.cancel()
      }
    }
    const reset = () => {
      stop()
      setCount({ elapsed: 0 })
    }
    return { start, stop, reset }
  }, [latest])
  useEffect(() => controls.stop, [controls])
  return { elapsed, startTime, ...controls }
}

type Count = { elapsed: number; startTime?: Date }

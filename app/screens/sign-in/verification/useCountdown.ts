import { useEffect, useRef, useState } from "react"

/** Returns the remaining seconds, or undefined if no countdown is running, and functions for it. */
export const useCountdown = (
  seconds: number,
): [left: number | undefined, start: () => void, stop: () => void] => {
  const [left, setLeft] = useState<number>()
  const end = useRef(0)
  const isRunning = left !== undefined
  useEffect(() => {
    if (!isRunning) return
    // Use the system time, because browsers slow down timers while the user reads the SMS in
    // another app.
    const timer = setInterval(() => {
      const rest = Math.round((end.current - Date.now()) / 1000)
      setLeft(rest > 0 ? rest : undefined)
    }, 1000)
    return () => clearInterval(timer)
  }, [isRunning])
  const start = () => {
    end.current = Date.now() + seconds * 1000
    setLeft(seconds)
  }
  return [left, start, () => setLeft(undefined)]
}

import { useEffect, useRef, useState } from "react"

/** The seconds that are left, or nothing when no countdown runs, and what starts one. */
export const useCountdown = (seconds: number): [left: number | undefined, start: () => void] => {
  const [left, setLeft] = useState<number>()
  const end = useRef(0)
  const isRunning = left !== undefined
  useEffect(() => {
    if (!isRunning) return
    // By the clock: in the background, where people read their messages, timers are slow.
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
  return [left, start]
}

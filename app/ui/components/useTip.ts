/*
 * Holds the current tip and the timer that clears it. Showing a different object cancels the
 * running timer and starts a new one, so a tip never inherits the rest of its predecessor's time.
 */
import { useCallback, useEffect, useState } from "react"
import { hapticTrigger } from "@/foundation"
import type { IconProps } from "../icons"
import type { TypeTipMessage } from "./TipMessage"

/** The content of a `TipMessage`, which disappears after five seconds. */
export const useTip = (): [tip: Tip | undefined, showTip: (tip?: Tip) => void] => {
  const [tip, setTip] = useState<Tip>()
  const showTip = useCallback((next?: Tip) => {
    setTip(next)
    if (next) hapticTrigger()
  }, [])
  useEffect(() => {
    if (!tip) return
    // Without an argument, `setTip` sets the state to undefined, which ends the tip.
    const timer = setTimeout(setTip, DURATION)
    return () => clearTimeout(timer)
  }, [tip])
  return [tip, showTip]
}

export type Tip = { message: string; type?: TypeTipMessage; iconName?: IconProps["name"] }

/** In milliseconds. */
const DURATION = 5000

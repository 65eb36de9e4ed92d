/*
 * Holds the banner that is currently shown, together with the timer that removes it. A new banner
 * object replaces the old one and restarts the time, since the effect depends on the object's
 * identity; passing the same object again doesn't extend it.
 */
import { useCallback, useEffect, useState } from "react"
import { hapticTrigger } from "@/foundation"
import type { IconProps } from "../icons"
import type { TypeTipMessage } from "./TipMessage"

/** The content of a `TipMessage`, which disappears after five seconds. */
export const useBanner = (): [
  banner: Banner | undefined,
  showBanner: (banner?: Banner) => void,
] => {
  const [banner, setBanner] = useState<Banner>()
  const showBanner = useCallback((next?: Banner) => {
    setBanner(next)
    if (next) hapticTrigger()
  }, [])
  useEffect(() => {
    if (!banner) return
    // The timer calls `setBanner` without an argument, which sets the state to undefined.
    const timer = setTimeout(setBanner, DURATION)
    return () => clearTimeout(timer)
  }, [banner])
  return [banner, showBanner]
}

export type Banner = { message: string; type?: TypeTipMessage; iconName?: IconProps["name"] }

/** In milliseconds. */
const DURATION = 5000

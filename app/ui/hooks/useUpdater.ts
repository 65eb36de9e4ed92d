import { useEffect, useState } from "react"
import { type UpdateInfo, Updater } from "@/foundation"
import { useAppState } from "./useAppState"

/** Returns whether there is a newer version of the client. */
export const useUpdater = (): UpdateInfo => {
  const [info, setInfo] = useState(latest)
  const isActive = useAppState() === "active"
  useEffect(() => {
    let isShown = true
    const read = async () => {
      const next = await Updater.getInfo()
      // Keep the old object if nothing has changed, to avoid a render.
      if (toKey(next) !== toKey(latest)) latest = next
      if (isShown) setInfo(latest)
    }
    // The client can stay open and visible for days.
    const timer = isActive ? setInterval(read, BETWEEN_READS) : undefined
    if (isActive) read()
    const subscription = Updater.onSyncing(read)
    return () => {
      isShown = false
      clearInterval(timer)
      subscription.remove()
    }
  }, [isActive])
  return info
}

/** Shared, so that the update screen doesn't open without the update. */
let latest = Updater.defaultUpdateInfo

const BETWEEN_READS = 3_600_000

const toKey = (info: UpdateInfo) => JSON.stringify(info)

import { useEffect, useState } from "react"
import { type UpdateInfo, Updater } from "@/foundation"
import { useAppState } from "./useAppState"

/** Returns whether there is a newer version of the client. */
export const useUpdater = (): UpdateInfo => {
  const [info, setInfo] = useState(Updater.defaultUpdateInfo)
  const isActive = useAppState() === "active"
  useEffect(() => {
    let isShown = true
    const read = async () => {
      const next = await Updater.getInfo()
      // Keep the old object if nothing has changed, to avoid a render.
      if (isShown) setInfo((known) => (toKey(next) === toKey(known) ? known : next))
    }
    if (isActive) read()
    const subscription = Updater.onSyncing(read)
    return () => {
      isShown = false
      subscription.remove()
    }
  }, [isActive])
  return info
}

const toKey = (info: UpdateInfo) => JSON.stringify(info)

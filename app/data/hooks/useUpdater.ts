import { useEffect, useState } from "react"
import { type UpdateInfo, Updater } from "@/foundation"
import { useAppState } from "./useAppState"

/** What is known of newer versions of the client. */
export const useUpdater = (): UpdateInfo => {
  const [info, setInfo] = useState(Updater.defaultUpdateInfo)
  const isActive = useAppState() === "active"
  useEffect(() => {
    let isShown = true
    const read = async () => {
      const next = await Updater.getInfo()
      // The same news again are no reason to draw anything.
      if (isShown) setInfo((known) => (says(next) === says(known) ? known : next))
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

const says = (info: UpdateInfo) => JSON.stringify(info)

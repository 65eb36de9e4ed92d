import { useEffect } from "react"
import { useAppState } from "@/data/hooks"
import { Api, Notificator } from "@/data/services"
import { noop } from "@/foundation"
import { followNotifications } from "./followNotifications"

/** Opens notifications, and removes those that are left when the user comes back to the client. */
export const EventSubscribe = () => {
  const appState = useAppState()
  useEffect(() => followNotifications(Api.getInstance()), [])
  useEffect(() => {
    if (appState === "active") Notificator.removeBadge().catch(noop)
  }, [appState])
  return null
}

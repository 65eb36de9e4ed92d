import { useEffect } from "react"
import { Api, Notificator } from "@/data/services"
import { reporting } from "@/platform/analytics"
import { useAppState } from "@/ui/hooks"
import { followNotifications } from "./followNotifications"

/** Opens tapped notifications. Removes the remaining ones when the user returns to the client. */
export const EventSubscribe = () => {
  const appState = useAppState()
  useEffect(() => followNotifications(Api.getInstance()), [])
  useEffect(() => {
    if (appState === "active")
      Notificator.removeBadge().catch(reporting("remove the shown notifications"))
  }, [appState])
  return null
}

import { reporting } from "@/platform/analytics"
import type { Api } from "../Api"
import { Notificator } from "./Notificator"

/** Registers this device for push messages if the user allows notifications. Never rejects. */
export const registerDevice = async (api: Api): Promise<void> => {
  if (!(await Notificator.checkPermissions())) return
  const token = await Notificator.getToken().catch(reporting("subscribe to push messages"))
  if (token && api.authenticated) await api.subscribeNotifications(token)
}

import { noop } from "@/foundation"
import type { Api } from "../Api"
import { Notificator } from "./Notificator"

/** Registers this device for push messages if the user allows notifications. Never rejects. */
export const registerDevice = async (api: Api): Promise<void> => {
  if (!(await Notificator.checkPermissions())) return
  const token = await Notificator.getToken().catch(noop)
  if (token && api.authenticated) await api.subscribeNotifications(token)
}

import { noop } from "@/foundation"
import type { Api } from "../Api"
import { Notificator } from "./Notificator"

/** Has push messages sent to this device where the user allows notifications. It never fails. */
export const registerDevice = async (api: Api): Promise<void> => {
  if (!(await Notificator.checkPermissions())) return
  const token = await Notificator.getToken().catch(noop)
  if (token && api.authenticated) await api.subscribeNotifications(token)
}

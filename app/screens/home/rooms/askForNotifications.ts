import { Api, Notificator, registerDevice } from "@/data/services"
import { reporting } from "@/platform/analytics"

/**
 * Asks for the permission to show notifications, once per start until the user has decided.
 * Browsers allow this only during a user gesture, so call it first in a press handler.
 */
export const askForNotifications = (): void => {
  if (isAsked) return
  isAsked = true
  Notificator.requestPermissions()
    .then(() => registerDevice(Api.getInstance()))
    .catch(reporting("ask for notifications"))
}

let isAsked = false

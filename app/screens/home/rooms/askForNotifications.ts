import { Api, Notificator, registerDevice } from "@/data/services"
import { noop } from "@/foundation"

/**
 * Asks whether the user wants notifications, once after each start until they have decided. Browsers
 * only ask within a tap, so call this first in its handler.
 */
export const askForNotifications = (): void => {
  if (isAsked) return
  isAsked = true
  Notificator.requestPermissions()
    .then(() => registerDevice(Api.getInstance()))
    .catch(noop)
}

let isAsked = false

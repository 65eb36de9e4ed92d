import { removeFromBadge } from "./badge"
import { updateKept } from "./kept"
import { hasNotificationPermission } from "./permission"
import { showNotification, whileNoneChanges } from "./showNotification"
import type { LocalNotification, NotificationChannel } from "./types"

const channels = new Map<string, NotificationChannel>()

/** Browsers have no notification channels. Only their importance is used: low means no sound. */
export const createChannel = async (channel: NotificationChannel): Promise<void> => {
  channels.set(channel.id, channel)
}

/** Does nothing if the user or the browser doesn't allow notifications. */
export const displayNotification = async (notification: LocalNotification): Promise<void> => {
  const registration = await whenWorkerReady()
  if (!registration || !(await hasNotificationPermission())) return
  const isQuiet = channels.get(notification.channelId ?? "")?.importance === "low"
  const shown = isQuiet ? { ...notification, sound: "" } : notification
  await showNotification(registration, shown)
}

/** Removes a notification, whether it is already shown or only scheduled. */
export const removeNotification = async (notificationId: string): Promise<void> => {
  await updateKept("scheduled", (all) => {
    const { [notificationId]: _, ...others } = all ?? {}
    return others
  })
  await close({ tag: notificationId })
  await removeFromBadge(notificationId)
}

export const removeDeliveredNotifications = (): Promise<void> => close({})

/**
 * Removes all notifications, also scheduled ones and an opened one that no page has handled yet.
 */
export const forgetNotifications = async (): Promise<void> => {
  await updateKept("scheduled", () => undefined)
  await updateKept("opened", () => undefined)
  await removeDeliveredNotifications()
}

const close = async (filter: GetNotificationOptions) => {
  const registration = await findWorker()
  await whileNoneChanges(async () => {
    const shown = (await registration?.getNotifications(filter)) ?? []
    for (const notification of shown) notification.close()
  })
}

/**
 * Without a service worker, for example in private windows of some browsers, there are no
 * notifications. This one may still be being installed, which takes long on a slow network.
 */
export const findWorker = async (): Promise<ServiceWorkerRegistration | undefined> =>
  globalThis.navigator?.serviceWorker?.getRegistration()

/** Waits for a service worker that is being installed. */
export const whenWorkerReady = async (): Promise<ServiceWorkerRegistration | undefined> =>
  (await findWorker()) && navigator.serviceWorker.ready

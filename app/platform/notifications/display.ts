import { updateKept } from "./kept"
import { showNotification } from "./showNotification"
import type { LocalNotification, NotificationChannel } from "./types"

const channels = new Map<string, NotificationChannel>()

/** Browsers have no notification channels. Only their importance is used: low means no sound. */
export const createChannel = async (channel: NotificationChannel): Promise<void> => {
  channels.set(channel.id, channel)
}

export const displayNotification = async (notification: LocalNotification): Promise<void> => {
  const isQuiet = channels.get(notification.channelId ?? "")?.importance === "low"
  const shown = isQuiet ? { ...notification, sound: "" } : notification
  await showNotification(await getRegistration(), shown)
}

/** Removes a notification, whether it is already shown or only scheduled. */
export const removeNotification = async (notificationId: string): Promise<void> => {
  await updateKept("scheduled", (all) => {
    const { [notificationId]: _, ...others } = all ?? {}
    return others
  })
  await close({ tag: notificationId })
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

/** Without a service worker there are no notifications. */
const close = async (filter: GetNotificationOptions) => {
  const registration = await getRegistration().catch(() => undefined)
  const shown = (await registration?.getNotifications(filter)) ?? []
  for (const notification of shown) notification.close()
}

/**
 * Waits for a service worker that is being installed. Rejects if there is none, instead of waiting
 * forever.
 */
export const getRegistration = async (): Promise<ServiceWorkerRegistration> => {
  const workers = globalThis.navigator?.serviceWorker
  if (!(await workers?.getRegistration())) throw new Error("This page has no service worker")
  return workers.ready
}

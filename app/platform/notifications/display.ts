import { removeFromBadge } from "./badge"
import { updateKept } from "./kept"
import { showNotification, whileNoneChanges } from "./showNotification"
import type { LocalNotification, NotificationChannel } from "./types"

const channels = new Map<string, NotificationChannel>()

/** Browsers have no notification channels. Only their importance is used: low means no sound. */
export const createChannel = async (channel: NotificationChannel): Promise<void> => {
  channels.set(channel.id, channel)
}

export const displayNotification = async (notification: LocalNotification): Promise<void> => {
  const isQuiet = channels.get(notification.channelId ?? "")?.importance === "low"
  const shown = isQuiet ? { ...notification, sound: "" } : notification
  const account = await updateKept("account", (known) => known)
  await showNotification(await getRegistration(), { accountId: account?.id, ...shown })
}

/**
 * From now on the notifications of this account show what they are about. Those of other accounts
 * on this device only say `textForOthers`.
 */
export const setNotifiedAccount = async (id: string, textForOthers: string): Promise<void> => {
  await updateKept("account", () => ({ id, textForOthers }))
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
  await updateKept("account", () => undefined)
  await updateKept("scheduled", () => undefined)
  await updateKept("opened", () => undefined)
  await removeDeliveredNotifications()
}

/** Without a service worker there are no notifications. */
const close = async (filter: GetNotificationOptions) => {
  const registration = await getRegistration().catch(() => undefined)
  await whileNoneChanges(async () => {
    const shown = (await registration?.getNotifications(filter)) ?? []
    for (const notification of shown) notification.close()
  })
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

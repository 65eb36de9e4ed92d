import type { LocalNotification, OpenedNotification } from "./types"

/** The data of a shown notification, which is needed when it is opened. */
export type CarriedData = OpenedNotification["notification"] & {
  /** Ids of the buttons that don't bring the client to the front. */
  backgroundActions: string[]
}

/** Used by the pages and by the service worker. */
export const showNotification = (
  registration: ServiceWorkerRegistration,
  { notificationId, title, subtitle, body, data, sound, icon, actions = [] }: LocalNotification,
): Promise<void> => {
  const background = actions.filter(({ isForeground }) => !isForeground)
  const carried: CarriedData = {
    notificationId,
    data,
    backgroundActions: background.map(({ id }) => id),
  }
  const options = {
    // A notification with the same id replaces the older one.
    tag: notificationId,
    body: [subtitle, body].filter(Boolean).join("\n"),
    data: carried,
    silent: sound === "",
    icon: icon || "/icon-192.png",
    actions: actions.map(({ id, title, icon }) => ({ action: id, title, icon })),
  }
  return registration.showNotification(title, options)
}

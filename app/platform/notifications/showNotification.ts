import type { LocalNotification, OpenedNotification } from "./types"

/** What a shown notification carries for the moment it is opened. */
export type CarriedData = OpenedNotification["notification"] & {
  /** Ids of the buttons that don't bring the client to the front. */
  backgroundActions: string[]
}

/** Both a page and the service worker do it this way. */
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
    // One with the same id takes the place of the older.
    tag: notificationId,
    body: [subtitle, body].filter(Boolean).join("\n"),
    data: carried,
    silent: sound === "",
    icon: icon || "/icon-192.png",
    actions: actions.map(({ id, title, icon }) => ({ action: id, title, icon })),
  }
  return registration.showNotification(title, options)
}

import { inTurn } from "@/platform/storage"
import type { LocalNotification, OpenedNotification } from "./types"

/** The data of a shown notification, which is needed when it is opened. */
export type CarriedData = OpenedNotification["notification"] & {
  /** Ids of the buttons that don't bring the client to the front. */
  backgroundActions: string[]
}

/**
 * Used by the pages and by the service worker. A notification replaces the older one with the same
 * id.
 */
export const showNotification = (
  registration: ServiceWorkerRegistration,
  notification: LocalNotification,
): Promise<void> => {
  const { notificationId, title, subtitle, body, data, sound, icon } = notification
  const { actions = [] } = notification
  const background = actions.filter(({ isForeground }) => !isForeground)
  const carried: CarriedData = {
    notificationId,
    data,
    backgroundActions: background.map(({ id }) => id),
  }
  const options = {
    tag: notificationId,
    body: [subtitle, body].filter(Boolean).join("\n"),
    data: carried,
    silent: sound === "",
    icon: icon || "/icon-192.png",
    actions: actions.map(({ id, title, icon }) => ({ action: id, title, icon })),
  }
  return whileNoneChanges(() => registration.showNotification(title, options))
}

/**
 * Runs one action at a time: a browser can lose a notification that it is about to show while a page
 * asks for the list of shown notifications.
 */
export const whileNoneChanges = (action: () => Promise<void>): Promise<void> =>
  inTurn("notifications.shown", action)

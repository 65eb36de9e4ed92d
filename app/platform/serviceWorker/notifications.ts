import { addToBadge } from "../notifications/badge"
import { updateKept } from "../notifications/kept"
import { type CarriedData, showNotification } from "../notifications/showNotification"
import type { LocalNotification, WorkerMessage } from "../notifications/types"
import { findClientWindows, type WorkerScope } from "./scope"

/** Handles notifications and push messages in the service worker. */
export const serveNotifications = (scope: WorkerScope): void => {
  scope.addEventListener("notificationclick", (event) => {
    event.notification.close()
    event.waitUntil(open(scope, event.notification.data, event.action))
  })
  scope.addEventListener("push", (event) => {
    event.waitUntil(receive(scope, readMessage(event.data)))
  })
  scope.addEventListener("pushsubscriptionchange", (event) => {
    event.waitUntil(tellAll(scope, { notifications: "token" }))
  })
}

/** Brings the client to the front or opens it, and stores the opened notification for the page. */
const open = async (
  scope: WorkerScope,
  { backgroundActions, ...notification }: CarriedData,
  action: string,
) => {
  const windows = await findClientWindows(scope)
  const window = windows.find(({ focused }) => focused) ?? windows[0]
  const isForeground = !backgroundActions.includes(action)
  if (!window && !isForeground) return
  await updateKept("opened", () => ({ notification, ...(action && { action }) }))
  if (!window) {
    await scope.clients.openWindow("/")
    return
  }
  window.postMessage({ notifications: "opened" } satisfies WorkerMessage)
  if (isForeground) await window.focus()
}

/** An unreadable message is empty, but still shown: otherwise the browser takes the permission away. */
const readMessage = (data: { json: () => unknown } | null): Partial<LocalNotification> => {
  try {
    return Object(data?.json())
  } catch {
    return {}
  }
}

/** Browsers require every push message to be shown, most of them only if the client isn't visible. */
const receive = async (scope: WorkerScope, message: Partial<LocalNotification>) => {
  const notification = { notificationId: crypto.randomUUID(), title: "", body: "", ...message }
  const windows = await findClientWindows(scope)
  const isInSight = windows.some(({ visibilityState }) => visibilityState === "visible")
  if (isInSight) {
    if (isSafari()) await showBriefly(scope, notification)
    await tellAll(scope, { notifications: "received", notification })
    return
  }
  await showNotification(scope.registration, notification)
  await addToBadge(notification.notificationId)
}

/** Safari takes the permission away if a push message shows nothing, even while the user looks. */
const showBriefly = async ({ registration }: WorkerScope, notification: LocalNotification) => {
  await showNotification(registration, { ...notification, sound: "" })
  const tag = notification.notificationId
  for (const shown of await registration.getNotifications({ tag })) shown.close()
}

const isSafari = () => /Safari/.test(navigator.userAgent) && !/Chrom/.test(navigator.userAgent)

const tellAll = async (scope: WorkerScope, message: WorkerMessage) => {
  for (const window of await findClientWindows(scope)) window.postMessage(message)
}

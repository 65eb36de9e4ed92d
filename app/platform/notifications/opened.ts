import { EventEmitter, type Subscription } from "@/platform/events"
import { updateKept } from "./kept"
import type { LocalNotification, OpenedNotification, WorkerMessage } from "./types"

/**
 * Returns, once, the notification that was opened before there was a listener. This is usually the
 * one that has opened the client.
 */
export const takeInitialNotification = async (): Promise<OpenedNotification | undefined> => {
  let opened: OpenedNotification | undefined
  await updateKept("opened", (waiting) => {
    opened = waiting
    return undefined
  })
  return opened
}

/** Whether `takeInitialNotification` would return one. */
export const hasInitialNotification = async (): Promise<boolean> =>
  (await updateKept("opened", (waiting) => waiting)) !== undefined

/** Reports notifications that are opened while the client is running. */
export const onNotificationOpened = (
  listener: (opened: OpenedNotification) => void,
): Subscription => {
  listeners += 1
  const subscription = events.addListener("opened", listener)
  return {
    remove: () => {
      listeners -= 1
      subscription.remove()
    },
  }
}

/**
 * Reports push messages that arrive while the client is visible. The browser doesn't show them
 * then.
 */
export const onNotificationReceived = (
  listener: (notification: LocalNotification) => void,
): Subscription => events.addListener("received", listener)

/** The device's push token has changed. */
export const onTokenChange = (listener: () => void): Subscription =>
  events.addListener("token", listener)

const events = new EventEmitter<{
  opened: [OpenedNotification]
  received: [LocalNotification]
  token: []
}>()
let listeners = 0

globalThis.navigator?.serviceWorker?.addEventListener(
  "message",
  async ({ data }: MessageEvent<WorkerMessage>) => {
    if (data.notifications === "received") events.emit("received", data.notification)
    if (data.notifications === "token") events.emit("token")
    if (data.notifications !== "opened" || !listeners) return
    const opened = await takeInitialNotification()
    if (opened) events.emit("opened", opened)
  },
)

import { inTurn, KeyValueStore } from "@/platform/storage"
import type { LocalNotification, OpenedNotification } from "./types"

/** Data that the pages and the service worker share. */
type Kept = {
  /** The ids of the notifications that the number on the client's icon counts. */
  counted: string[]
  /** The notification that the user has opened, until a page has handled it. */
  opened: OpenedNotification
  /** Scheduled notifications by id, with their time in milliseconds since the epoch. */
  scheduled: Record<string, { notification: LocalNotification; time: number }>
}

const store = new KeyValueStore("notifications")

/** Changes a value and returns the new one. Other updates wait until it is done. */
export const updateKept = <Name extends keyof Kept>(
  name: Name,
  change: (value?: Kept[Name]) => Kept[Name] | undefined,
): Promise<Kept[Name] | undefined> =>
  inTurn(`notifications.${name}`, async () => {
    const text = await store.getItem(name)
    const value = change(text ? JSON.parse(text) : undefined)
    if (value === undefined) await store.removeItem(name)
    else await store.setItem(name, JSON.stringify(value))
    return value
  })

import { inTurn, KeyValueStore } from "@/platform/storage"
import type { LocalNotification, OpenedNotification } from "./types"

/** What the pages and the service worker share. */
type Kept = {
  badge: number
  /** Until a page has been told of it. */
  opened: OpenedNotification
  /** Those to be shown later, by their ids, with the time in milliseconds since the epoch. */
  scheduled: Record<string, { notification: LocalNotification; time: number }>
  /** Stands for this device where no push service does. */
  deviceToken: string
}

const store = new KeyValueStore("notifications")

/** Replaces a value and gives the new one. Nobody else changes it meanwhile. */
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

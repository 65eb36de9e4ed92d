import { updateKept } from "./kept"

/** Adds one to the number on the client's icon, unless it already counts this notification. */
export const addToBadge = (notificationId: string): Promise<void> =>
  change((ids) => [...ids.filter((id) => id !== notificationId), notificationId])

export const removeFromBadge = (notificationId: string): Promise<void> =>
  change((ids) => ids.filter((id) => id !== notificationId))

export const clearBadge = (): Promise<void> => change(() => [])

/**
 * The ids are stored, because browsers don't let pages read the number. Only installed clients have
 * an icon with a number.
 */
const change = async (update: (ids: string[]) => string[]): Promise<void> => {
  const counted = await updateKept("counted", (ids = []) => update(ids))
  await navigator.setAppBadge?.(counted?.length ?? 0)
}

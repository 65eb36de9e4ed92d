import { updateKept } from "./kept"

/**
 * Sets the number on the client's icon. It is also stored, because browsers don't let pages read
 * it.
 */
export const setBadgeCount = async (count: number): Promise<void> =>
  show(await updateKept("badge", () => count))

/** Adds one, even when called several times at once. */
export const raiseBadgeCount = async (): Promise<void> =>
  show(await updateKept("badge", (count = 0) => count + 1))

/** Only installed clients have an icon with a number. */
const show = async (count: number | undefined): Promise<void> => {
  await navigator.setAppBadge?.(count)
}

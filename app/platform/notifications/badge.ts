import { updateKept } from "./kept"

/** The number on the client's icon. Browsers don't tell it, so it is kept here. */
export const setBadgeCount = async (count: number): Promise<void> =>
  show(await updateKept("badge", () => count))

/** Adds exactly one, however many ask at once. */
export const raiseBadgeCount = async (): Promise<void> =>
  show(await updateKept("badge", (count = 0) => count + 1))

/** Only installed clients have an icon with a number. */
const show = async (count: number | undefined): Promise<void> => {
  await navigator.setAppBadge?.(count)
}

import { showWaiting } from "@/platform/inputs"

/** Makes the messages pale until a promise has ended. */
export const showWaitingMessages = (ids: readonly string[], result: unknown): void => {
  // A row can begin with the date, which stays as it is.
  const messages = ids.map((id) => `[data-message="${CSS.escape(id)}"] > :last-child`)
  showWaiting(messages.join(), result)
}

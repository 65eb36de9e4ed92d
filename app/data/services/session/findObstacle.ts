import { DatabaseOpeningError, isUnreadable } from "@/platform/database"
import { ForeignReplyError, HttpError } from "@/platform/http"

/**
 * A temporary reason why a session can't start. "network": there was no answer, or the service is
 * busy or has failed. "foreignNetwork": another server answered, such as the sign-in page of a
 * hotel. "storage": the device can't store data, usually because it is full.
 */
export type Obstacle = "network" | "foreignNetwork" | "storage"

/** Returns nothing if trying again would not help. */
export const findObstacle = (failure: unknown): Obstacle | undefined => {
  if (failure instanceof ForeignReplyError) return "foreignNetwork"
  if (failure instanceof HttpError) {
    const { status } = failure.response ?? {}
    return !status || status >= 500 || status === 408 || status === 429 ? "network" : undefined
  }
  // The service sent two different salts.
  if (isUnreadable(failure)) return "network"
  const isUnavailable = failure instanceof DatabaseOpeningError && failure.code === "unavailable"
  // Errors of the browser's storage are DOM exceptions.
  return isUnavailable || failure instanceof DOMException ? "storage" : undefined
}

import { DatabaseOpeningError, isUnreadable } from "@/platform/database"
import { ForeignReplyError, HttpError } from "@/platform/http"

/**
 * What can keep somebody from their account for a while. "network": nobody answered, or the service
 * is busy or has failed. "foreignNetwork": something else answered in its place. "storage": the device
 * can't save, mostly because it is full.
 */
export type Obstacle = "network" | "foreignNetwork" | "storage"

/** Nothing where the same attempt would fail again. */
export const findObstacle = (failure: unknown): Obstacle | undefined => {
  if (failure instanceof ForeignReplyError) return "foreignNetwork"
  if (failure instanceof HttpError) {
    const { status } = failure.response ?? {}
    return !status || status >= 500 || status === 408 || status === 429 ? "network" : undefined
  }
  // The service gave two different keys.
  if (isUnreadable(failure)) return "network"
  const isUnavailable = failure instanceof DatabaseOpeningError && failure.code === "unavailable"
  // The browser's storage fails with errors of this kind.
  return isUnavailable || failure instanceof DOMException ? "storage" : undefined
}

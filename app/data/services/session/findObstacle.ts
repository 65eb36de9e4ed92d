import { DatabaseOpeningError, isUnreadable } from "@/platform/database"
import { ForeignReplyError, isUnreachable } from "@/platform/http"

/**
 * A temporary reason why a session can't start. "network": there was no answer, or the service is
 * busy or has failed. "foreignNetwork": another server answered, such as the sign-in page of a
 * hotel. "storage": the device can't store data, usually because it is full.
 */
export type Obstacle = "network" | "foreignNetwork" | "storage"

/** Returns nothing if trying again would not help. */
export const findObstacle = (failure: unknown): Obstacle | undefined => {
  if (failure instanceof ForeignReplyError) return "foreignNetwork"
  // The records are unreadable if the service sent two different salts.
  if (isUnreachable(failure) || isUnreadable(failure)) return "network"
  const isUnavailable = failure instanceof DatabaseOpeningError && failure.code === "unavailable"
  // Errors of the browser's storage are DOM exceptions.
  return isUnavailable || failure instanceof DOMException ? "storage" : undefined
}

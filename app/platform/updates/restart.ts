import { hasUnsavedWork } from "./unsavedWork"

/** Reloads the client, which then runs the latest version that has been downloaded. */
export const restart = (): void => location.reload()

/**
 * Call this when only a newer version can go on: a file of the running one has been deleted, or a
 * newer version has changed the stored records. Returns false if a restart wouldn't help, has just
 * been tried, or would lose what the user has typed.
 */
export const restartForNewVersion = (): boolean => {
  const isOutOfReach = !navigator.serviceWorker?.controller && !navigator.onLine
  const last = Number(sessionStorage.getItem(LAST_RESTART))
  if (isOutOfReach || hasUnsavedWork() || Date.now() - last < BETWEEN_RESTARTS) return false
  sessionStorage.setItem(LAST_RESTART, String(Date.now()))
  restart()
  return true
}

const LAST_RESTART = "restartedForNewVersion"
const BETWEEN_RESTARTS = 10_000

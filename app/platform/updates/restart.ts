import { hasUnsavedWork } from "./unsavedWork"

/** Reloads the client, which then runs the latest version that has been downloaded. */
export const restart = (): void => location.reload()

/**
 * Call this when only a newer version can go on: a file of the running one has been deleted, or a
 * newer version has changed the stored records. Resolves to false if a restart wouldn't help, has
 * just been tried, or would lose what the user has typed.
 */
export const restartForNewVersion = async (): Promise<boolean> => {
  // Without a network, the browser would show its own error page instead of the client. The service
  // worker answers even then, but it may not be running yet.
  const signal = AbortSignal.timeout(LONGEST_WAIT)
  const isReachable = await fetch("/", { signal }).then(
    ({ ok }) => ok,
    () => false,
  )
  const last = Number(sessionStorage.getItem(LAST_RESTART))
  if (!isReachable || hasUnsavedWork() || Date.now() - last < BETWEEN_RESTARTS) return false
  sessionStorage.setItem(LAST_RESTART, String(Date.now()))
  restart()
  return true
}

const LAST_RESTART = "restartedForNewVersion"
// Both in ms. The first must be longer than a slow start, or a file that stays missing would cause one
// restart after the other.
const BETWEEN_RESTARTS = 60_000
const LONGEST_WAIT = 5000

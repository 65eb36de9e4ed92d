/**
 * Lets the installed client rotate with the device until the returned function is called. In a
 * browser's window, pages always rotate; the request fails there and is ignored.
 */
export const allowRotation = (): (() => void) => {
  const { orientation } = screen as { orientation?: LockableOrientation }
  orientation?.lock?.("any").catch(() => {})
  return () => orientation?.unlock?.()
}

/** Only some browsers have these functions, and TypeScript lacks their types. */
type LockableOrientation = {
  lock?: (orientation: "any") => Promise<void>
  unlock?: () => void
}

/**
 * Lets the installed client turn with the device, until the returned function is called. In a
 * browser's window pages turn anyway, and the browser refuses.
 */
export const allowRotation = (): (() => void) => {
  const { orientation } = screen as { orientation?: LockableOrientation }
  orientation?.lock?.("any").catch(() => {})
  return () => orientation?.unlock?.()
}

/** Not every browser has it, and the types lack it. */
type LockableOrientation = {
  lock?: (orientation: "any") => Promise<void>
  unlock?: () => void
}

/**
 * The current time of the service's clock. It determines the order of messages and what has changed
 * since the last synchronisation. The device's own clock may be hours off.
 */
export const getServiceTime = (): Date => {
  const now = Date.now()
  return new Date(now + Math.min(Math.max(0, ahead.least), ahead.most))
}

/**
 * Estimates the clock difference from the `Date` header of a reply, which is in whole seconds.
 * `sent` and `received` are times of the device. Each reply narrows the possible range down; if it
 * doesn't fit, the device's clock was changed and the estimate starts again.
 */
export const learnServiceTime = (header: unknown, sent: number, received = Date.now()): void => {
  const time = typeof header === "string" ? Date.parse(header) : Number.NaN
  if (Number.isNaN(time)) return
  const [least, most] = [time - received, time + 999 - sent]
  const both = { least: Math.max(ahead.least, least), most: Math.min(ahead.most, most) }
  ahead = both.least <= both.most ? both : { least, most }
}

/** By how many milliseconds the service's clock is ahead of the device's, at least and at most. */
let ahead = { least: Number.NEGATIVE_INFINITY, most: Number.POSITIVE_INFINITY }

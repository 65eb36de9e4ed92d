/**
 * The present time by the clock of the service, which orders what people write and says what has
 * changed since when. That of the device may be hours off.
 */
export const getServiceTime = (): Date => {
  const now = Date.now()
  return new Date(now + Math.min(Math.max(0, ahead.least), ahead.most))
}

/**
 * Learns from the `Date` header of a reply, which counts in whole seconds. `sent` and `received` are
 * times of the device. Each reply narrows down how far the service's clock is ahead, until the
 * device's is set to another time.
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

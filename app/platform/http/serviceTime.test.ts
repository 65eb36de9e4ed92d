/*
 * Feeds dated replies to the estimate under a fake clock; the estimate outlives each case, so the
 * later offsets also make it start again.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import { getServiceTime, learnServiceTime } from "./serviceTime"

const TIME = Date.parse("2027-01-01T12:00:00Z")
const HOUR = 3_600_000

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

test.each([
  ["right", 0],
  ["an hour behind", -HOUR],
  ["an hour ahead", HOUR],
])("the time is that of the service when the device's clock is %s", (_, offset) => {
  // A reply takes 200 ms. Its header leaves out the milliseconds.
  for (const passed of [300, 7_900, 20_100]) {
    vi.setSystemTime(TIME + passed + offset)
    const header = new Date(TIME + passed - 100).toUTCString()
    learnServiceTime(header, Date.now() - 200)
  }
  // The three replies leave a range from 100 ms below the true difference to 299 ms above it.
  expect(Math.abs(getServiceTime().getTime() - TIME - 20_100)).toBeLessThan(400)
  learnServiceTime(undefined, Date.now())
  expect(Math.abs(getServiceTime().getTime() - TIME - 20_100)).toBeLessThan(400)
})

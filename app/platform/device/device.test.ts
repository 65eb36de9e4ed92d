/*
 * Checks the detection of Apple devices by user agent and number of touch points, since a tablet
 * and a computer can send the very same user agent.
 */
import { expect, test } from "vitest"
import { isAppleDevice } from "./device"

test.each([
  ["phone", "Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)", 5, true],
  [
    "tablet that calls itself a computer",
    "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)",
    5,
    true,
  ],
  ["computer", "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)", 0, false],
  ["another phone", "Mozilla/5.0 (Linux; Android 15; K)", 5, false],
])("%s", (_, userAgent, touchPoints, expected) => {
  expect(isAppleDevice(userAgent, touchPoints)).toBe(expected)
})

/*
 * Checks how localizeTime finds and rewrites a time within a server message, including one that
 * has the right shape but no valid date. Patterns are used where the result depends on locale and
 * time zone.
 */
import { expect, test } from "vitest"
import { localizeTime } from "./refusal"

test.each([
  ["without a time", "Wrong code", "Wrong code"],
  [
    "only the first time is formatted",
    "After 2027-02-01T10:05:00.000Z, not 2027",
    /^After \n0?1?2?.*27.*, not 2027$/,
  ],
  ["a comma before the milliseconds", "Until 2027-02-01T10:05:00,000Z", /^Until \n[^T]*27[^T]*$/],
  ["an invalid time", "Until 2027-13-41T10:05:00.000Z", "Until \n2027-13-41T10:05:00.000Z"],
])("%s", (_, message, expected) => {
  expect(localizeTime(message)).toEqual(
    typeof expected === "string" ? expected : expect.stringMatching(expected),
  )
})

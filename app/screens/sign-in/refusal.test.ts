import { expect, test } from "vitest"
import { localizeTime } from "./refusal"

test.each([
  ["no time", "Wrong code", "Wrong code"],
  [
    "the first time",
    "After 2027-02-01T10:05:00.000Z, not 2027",
    /^After \n0?1?2?.*27.*, not 2027$/,
  ],
  [
    "another sign before the milliseconds",
    "Until 2027-02-01T10:05:00,000Z",
    /^Until \n[^T]*27[^T]*$/,
  ],
  ["a time that is none", "Until 2027-13-41T10:05:00.000Z", "Until \n2027-13-41T10:05:00.000Z"],
])("%s", (_, message, expected) => {
  expect(localizeTime(message)).toEqual(
    typeof expected === "string" ? expected : expect.stringMatching(expected),
  )
})

/*
 * Runs `readCode` on incomplete codes, stray characters, digits of another script and whole
 * messages, and compares each result exactly.
 */
import { expect, test } from "vitest"
import { readCode } from "./readCode"

test.each([
  ["12", "12"],
  ["12a", "12"],
  [" 12 34 ", "1234"],
  ["12345", "1234"],
  ["٤٣٢١", "4321"],
  ["Your code: 0420. It is valid for 5 minutes.", "0420"],
  ["2 hours left: 1234", "1234"],
  ["", ""],
])("the code in %j is %j", (typed, code) => {
  expect(readCode(typed)).toBe(code)
})

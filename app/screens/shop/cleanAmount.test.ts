/*
 * Lists typed texts with the amounts that cleanAmount must make of them.
 */
import { expect, test } from "vitest"
import { cleanAmount } from "./cleanAmount"

test.each([
  ["12,5", "12.5"],
  ["12.345", "12.34"],
  ["1e2", "12"],
  ["€ 7.", "7."],
  ["-", ""],
])("typing %s gives %s", (typed, amount) => expect(cleanAmount(typed)).toBe(amount))

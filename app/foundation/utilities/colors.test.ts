/*
 * Checks the arithmetic on hexadecimal colours and the threshold for dark ones.
 */
import { expect, test } from "vitest"
import { isColorDark, lightenDarkenColor } from "./colors"

// 0xff - 10 is 245, or "f5"; results outside 0 to 255 are clamped.
test.each([
  ["#0000ff", -10, "#0000f5"],
  ["#ffffff", 20, "#ffffff"],
  ["d81b5d", 140, "ffa7e9"],
])("%s changed by %d", (color, amount, expected) => {
  expect(lightenDarkenColor(color, amount)).toBe(expected)
})

test.each([
  ["#fff", false],
  ["#000000", true],
  ["#d81b5d", true],
  ["#ffc800", false],
])("%s is dark: %s", (color, expected) => expect(isColorDark(color)).toBe(expected))

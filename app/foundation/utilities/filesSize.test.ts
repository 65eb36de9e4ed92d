/*
 * Checks the limit for one file and for several together.
 */
import { expect, test, vi } from "vitest"
import { isFilesSizeExceeded } from "./filesSize"

// Reaching the limit already counts as exceeding it. Sizes given as text are converted, and a
// missing one makes the sum `NaN`.
test.each([
  ["one byte less", { size: 511_999_999 }, false],
  ["the limit", { size: 512_000_000 }, true],
  ["the limit together", [{ size: 500_000_000 }, { size: "12000000" }], true],
  ["an unknown size", [{ size: 512_000_000 }, {}], false],
  ["nothing", [], false],
])("%s", (_, files, expected) => {
  const onExceeded = vi.fn()
  expect(isFilesSizeExceeded(files, onExceeded)).toBe(expected)
  expect(onExceeded).toHaveBeenCalledTimes(expected ? 1 : 0)
})

/*
 * Checks on which side of the threshold a released panel ends up open.
 */
import { expect, test } from "vitest"
import { opensAfter } from "./drag"

test.each([
  ["collapsed, to 41 %", false, 410, true],
  ["collapsed, to 39 %", false, 390, false],
  ["expanded, down to 59 %", true, 590, false],
  ["expanded, down to 61 %", true, 610, true],
])("a panel dragged from %s", (_, isExpanded, height, expected) => {
  const [lowest, highest, start] = [80, 1000, 500]
  // Inverts `getDraggedHeight`: collapsed with height 410, y is 500 + 80 - 410 = 170.
  const y = start + (isExpanded ? highest : lowest) - height
  expect(opensAfter({ start, y, isExpanded, lowest, highest })).toBe(expected)
})

/*
 * Checks the pure gesture rules without rendering anything. Most cases sit right at a threshold or
 * just beyond it, so a changed limit or a `>` turned into `>=` makes them fail.
 */
import { expect, test } from "vitest"
import { followFinger, formatElapsed, isLongEnough, letGo, slideHint } from "./gesture"

// When both limits are passed, cancelling wins over locking.
test.each([
  ["up, not far", { dx: 0, dy: -60 }, undefined],
  ["up", { dx: 0, dy: -61 }, "lock"],
  ["left, not far", { dx: -200, dy: 0 }, undefined],
  ["left", { dx: -201, dy: 0 }, "cancel"],
  ["left and up", { dx: -201, dy: -61 }, "cancel"],
  ["down and right", { dx: 300, dy: 300 }, undefined],
])("a finger that moves %s", (_, way, outcome) => {
  expect(followFinger(way).outcome).toBe(outcome)
})

test("the button follows the finger to the left and upwards, and grows smaller", () => {
  // The scale is 1.5 - (150 / 300 + 16 / 80) = 0.8, exactly the lower limit.
  expect(followFinger({ dx: -150, dy: -16 })).toMatchObject({ x: -150, y: -16, scale: 0.8 })
  // Negating a distance of 0 gives -0, which the matcher tells apart from 0.
  expect(followFinger({ dx: 20, dy: 20 })).toMatchObject({ x: -0, y: -0, scale: 1.5 })
  expect(followFinger({ dx: 0, dy: -41 })).toMatchObject({ columnHeight: 119, isSlideLock: true })
  expect(followFinger({ dx: -101, dy: 0 }).isShowRemoveIcon).toBe(true)
})

// Here the distance counts in either direction, and more than 200 sideways cancels even at 50 up.
test.each([
  ["30 up and 90 left", { dx: -90, dy: -30 }, "finish"],
  ["50 down", { dx: 0, dy: 50 }, "lock"],
  ["150 right", { dx: 150, dy: 0 }, "cancel"],
  ["50 up and 150 left", { dx: -150, dy: -50 }, "lock"],
  ["50 up and 210 right", { dx: 210, dy: -50 }, "cancel"],
])("a finger lifted %s", (_, way, outcome) => {
  expect(letGo(way)).toBe(outcome)
})

test("the hint of a locked recording can be dragged in both directions", () => {
  expect(slideHint({ dx: -50, dy: 0 })).toEqual({
    x: -50,
    isShowRemoveIcon: false,
    isCancelled: false,
  })
  expect(slideHint({ dx: 101, dy: 0 })).toMatchObject({ x: 0, isShowRemoveIcon: true })
  expect(slideHint({ dx: 201, dy: 0 })).toMatchObject({ isCancelled: true })
})

test("short recordings aren't sent, and times are formatted", () => {
  expect([500, 501].map(isLongEnough)).toEqual([false, true])
  // Parts are cut off, not rounded: 67,459 ms has 45.9 hundredths and shows 45.
  expect([0, 67_459, 300_000].map(formatElapsed)).toEqual(["00:00,00", "01:07,45", "05:00,00"])
})

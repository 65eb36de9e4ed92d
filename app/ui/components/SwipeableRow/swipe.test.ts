/*
 * Checks the swipe arithmetic of the row as pure functions, without rendering. The cases sit just
 * on either side of the thresholds, so a change to the friction, the thresholds or the toss time
 * can make them fail.
 */
import { expect, test } from "vitest"
import { buttonWays, fullActionShift } from "./actions"
import { beginsInside, restingOffset } from "./swipe"

const widths = { left: 55, right: 165 }

// The finger's distance is divided by the friction of 1.5: -59 gives -39.3, short of the 40 needed
// on the right, while -62 gives -41.3. The flick adds its speed first: (-30 - 0.8 * 50) / 1.5 =
// -46.7.
test.each([
  ["a short swipe closes the row again", 0, { dx: -59, vx: 0 }, 0],
  ["a longer swipe opens the row", 0, { dx: -62, vx: 0 }, -165],
  ["a quick flick opens the row too", 0, { dx: -30, vx: -0.8 }, -165],
  ["the left side opens after a shorter distance", 0, { dx: 47, vx: 0 }, 55],
  ["an open row stays open after a short swipe", -165, { dx: 50, vx: 0 }, -165],
  ["an open row closes, but doesn't open the other side", -165, { dx: 300, vx: 2 }, 0],
])("%s", (_, startedAt, finger, expected) => {
  expect(restingOffset(startedAt, finger, widths)).toBe(expected)
})

test("the outermost button moves the longest distance", () => {
  // The button without a width counts as the default 55, which makes the total 165.
  const actions = [40, undefined, 70].map((width, index) => ({
    key: String(index),
    icon: { name: "info" as const },
    width,
  }))
  expect(buttonWays(actions, "left")).toEqual([40, 95, 165])
  expect(buttonWays(actions, "right")).toEqual([165, 125, 70])
})

test("a full action slides in, pauses, and then follows the finger", () => {
  const at = (dragged: number) => fullActionShift(dragged, dragged > 0 ? "left" : "right")
  expect([25, 50, 100, 101].map(at)).toEqual([-10, 0, 0, 1])
  // Adding 0 turns -0 into 0, because `toEqual` tells them apart. The right side negates its
  // shift, so the pause at -50 gives -0.
  expect([0, -25, -50, -101].map(at).map((shift) => shift + 0)).toEqual([20, 10, 0, -1])
})

// With a row from 0 to 360, the right strip of 100 begins at 260, so 270 is inside and 250 is not.
test.each([
  ["anywhere", undefined, 5, true],
  ["inside the right strip", { width: 100, right: 0 }, 270, true],
  ["outside of the right strip", { width: 100, right: 0 }, 250, false],
  ["inside the left strip", { width: 100, left: 0 }, 90, true],
])("a drag begins %s", (_, area, x, expected) => {
  expect(beginsInside(area, x, { left: 0, right: 360 })).toBe(expected)
})

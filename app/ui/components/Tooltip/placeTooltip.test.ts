/*
 * Checks the choice of side and the offsets in a window 800 high, then the correction by
 * `keepOnScreen`.
 */
import { expect, test } from "vitest"
import { keepOnScreen } from "../placing/keepOnScreen"
import { placeTooltip } from "./placeTooltip"

const popup = { width: 200, height: 100 }
const anchor = (top: number, height = 40) => ({ left: 62, top, width: 300, height })

// From 560, 560 + 40 + 100 + 48 = 748 fits below 800. From 700 the sum is 888, so the popup starts
// at 700 - 100 = 600.
test.each([
  ["below if there is enough space", anchor(560), {}, { top: 600, isBelow: true }],
  ["above if there isn't enough space", anchor(700), {}, { top: 600, isBelow: false }],
  ["overlapping from below", anchor(560), { top: 2, bottom: -6 }, { top: 594 }],
  ["overlapping from above", anchor(700), { top: 2, bottom: -6 }, { top: 602 }],
])("%s", (_, where, offset, expected) => {
  expect(placeTooltip(where, popup, 800, offset)).toMatchObject(expected)
})

test("a popup that doesn't fit is moved, and shows its start if it is too large", () => {
  const place = placeTooltip(anchor(60, 700), popup, 800)
  const screen = { width: 240, height: 800 }
  // The wanted top, 60 - 100 = -40, becomes 0, and the wanted left, 62, becomes 240 - 200 - 8 =
  // 32.
  expect(keepOnScreen(place, popup, screen, { left: 8, top: 0 })).toEqual({ left: 32, top: 0 })
  expect(keepOnScreen(place, { width: 300, height: 900 }, screen, { left: 8, top: 0 })).toEqual({
    left: 8,
    top: 0,
  })
})

/*
 * Checks the calculations behind zooming, moving and swiping with plain numbers, without any
 * elements or events.
 */
import { expect, test } from "vitest"
import { keepInside, pagesSwiped, toggleZoom, UNZOOMED, zoomAt } from "./zoom"

test("the point below the fingers stays in place", () => {
  const point = { x: 60, y: -40 }
  const zoom = zoomAt({ scale: 2, x: 10, y: 20 }, 1.5, point)
  // The spot of the unscaled picture below the point: (60 - 10) / 2 = 25 across. It must be the
  // same after zooming.
  const placeBefore = { x: (point.x - 10) / 2, y: (point.y - 20) / 2 }
  expect(zoom.scale).toBe(3)
  expect((point.x - zoom.x) / 3).toBeCloseTo(placeBefore.x)
  expect((point.y - zoom.y) / 3).toBeCloseTo(placeBefore.y)
  expect(zoomAt(UNZOOMED, 100, point).scale).toBe(5)
  expect(toggleZoom(toggleZoom(UNZOOMED, point), point)).toEqual(UNZOOMED)
})

const phone = { width: 300, height: 600 }

// The panorama fits the phone at 300 × 30. At scale 2 it is 600 wide, so it can move by (600 -
// 300) / 2 = 150, but not vertically.
test.each([
  ["a panorama is not moved up or down", { width: 3000, height: 300 }, 2, [150, 0]],
  ["a portrait is not moved aside", { width: 100, height: 1000 }, 2, [0, 300]],
  ["a picture of the window's shape", phone, 3, [300, 600]],
  ["a picture that isn't enlarged", phone, 1, [0, 0]],
])("how far it can be moved: %s", (_, picture, scale, [x, y]) => {
  const moved = keepInside({ scale, x: 9999, y: 9999 }, phone, picture)
  expect([moved.x, moved.y]).toEqual([x, y])
})

// With a width of 300, slow swipes need 150 pixels.
test.each([
  ["a quick swipe", -40, -1, 1],
  ["a slow one beyond the middle", 160, 0, -1],
  ["a slow one before it", 100, 0.1, 0],
  ["one that turned back", -100, 1, 0],
])("%s", (_, distance, speed, pages) => {
  expect(pagesSwiped(distance, speed, 300)).toBe(pages)
})

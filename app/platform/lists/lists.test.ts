/*
 * Pins down which rows are rendered around the visible ones, and which elements they get.
 * `spanAround` gives the goal, `growSpan` the next step towards it, and `keepRows` adds distant
 * rows that have been rendered before. The tests of `RowElements` make several `assign` calls on
 * one object, so the order of those calls matters.
 */
import { expect, test } from "vitest"
import { RowElements } from "./RowElements"
import { growSpan, keepRows, spanAround } from "./span"

const visible = { start: 50, end: 60 }

test("more rows are ready in the direction of the scroll", () => {
  expect(spanAround(visible, 1000, false)).toEqual({ start: 46, end: 80 })
  expect(spanAround(visible, 1000, true)).toEqual({ start: 30, end: 64 })
  expect(spanAround({ start: 0, end: 10 }, 12, false)).toEqual({ start: 0, end: 12 })
})

test.each([
  ["adds a few rows ahead", { start: 46, end: 70 }, false, { start: 46, end: 73 }],
  ["adds them above when scrolling up", { start: 48, end: 64 }, true, { start: 45, end: 64 }],
  ["completes the other side last", { start: 49, end: 79 }, false, { start: 47, end: 80 }],
  [
    "adds as many rows as the list has moved",
    { start: 46, end: 66 },
    false,
    { start: 46, end: 73 },
    7,
  ],
  ["drops distant rows", { start: 20, end: 55 }, false, { start: 46, end: 63 }],
  ["renders only the visible rows after a jump", { start: 0, end: 30 }, false, visible],
])("each frame %s", (_, ready, isBackward, expected, moved = 1) => {
  // Scrolling down, the goal is 46 to 80. With 49 to 79 ready, one of the three new rows completes
  // the end and the other two go above, which gives 47 to 80.
  const wanted = spanAround(visible, 1000, isBackward)
  expect(growSpan(ready, visible, wanted, isBackward, moved)).toEqual(expected)
})

test("distant rows keep their elements until other rows need them", () => {
  // Six rows are wanted, so six is the limit. Rows 2 to 4 leave room for three distant ones. Row
  // 41 is dropped because a list of 41 rows ends with row 40.
  const wanted = { start: 2, end: 8 }
  expect(keepRows([0, 1, 2, 3, 40, 41], { start: 2, end: 5 }, wanted, 41)).toEqual([
    0, 1, 2, 3, 4, 40,
  ])
  expect(keepRows([0, 1, 2, 3, 4, 40], { start: 2, end: 7 }, wanted, 41)).toEqual([
    0, 2, 3, 4, 5, 6,
  ])
  expect(keepRows([0, 2, 3, 4, 5, 6], wanted, wanted, 41)).toEqual([2, 3, 4, 5, 6, 7])
})

test("rows keep their elements, and only untouched ones are reused", () => {
  const elements = new RowElements()
  const [a, b, c] = elements.assign(["a", "b", "c"])
  elements.touch(b!)
  // The keys "a" and "b" are both gone, but `b` was touched, so "d" gets `a`.
  expect(elements.assign(["c", "d"])).toEqual([c, a])
  expect(elements.assign(["c", "d", "e"])[2]).not.toBe(b)
})

test("elements stay where they are on the page until they are sorted", () => {
  const elements = new RowElements()
  elements.assign(["a", "b", "c"])
  const order = (keys: string[]) => {
    // "d" takes over the element of "a", which comes first on the page, so it precedes "b" until
    // `sort` is called.
    const assigned = elements.assign(keys)
    return keys.toSorted((one, other) =>
      elements.compare(assigned[keys.indexOf(one)]!, assigned[keys.indexOf(other)]!),
    )
  }
  expect(order(["b", "c", "d", "e"])).toEqual(["d", "b", "c", "e"])
  elements.sort(["b", "c", "d", "e"])
  expect(order(["b", "c", "d", "e"])).toEqual(["b", "c", "d", "e"])
  expect(order(["c", "d", "e", "f"])).toEqual(["f", "c", "d", "e"])
})

/*
 * Checks the JSON helpers, list keys and renaming of keys.
 */
import { expect, test } from "vitest"
import { keyExtractor, renameKeys, safeJSONParse, safeJSONStringify } from "./conversions"

test("returns `undefined` for invalid JSON and for values without a JSON form", () => {
  // A cycle makes `JSON.stringify` throw, whereas for `undefined` it returns `undefined` by
  // itself.
  const cycle: { self?: unknown } = {}
  cycle.self = cycle
  expect([safeJSONParse("{"), safeJSONParse(undefined), safeJSONParse("0")]).toEqual([
    undefined,
    undefined,
    0,
  ])
  expect([safeJSONStringify(cycle), safeJSONStringify(undefined), safeJSONStringify([1])]).toEqual([
    undefined,
    undefined,
    "[1]",
  ])
})

// The id 0 counts because it is compared as the text "0".
test.each([
  ["text", "text"],
  [{ id: 0 }, "0"],
  [{ id: "", invitationId: 7 }, "7"],
  [{}, "NOID"],
])("key of %j", (item, expected) => expect(keyExtractor(item)).toBe(expected))

test("renamed keys keep their order", () => {
  // `constructor` is inherited by the object of names, so a plain lookup would find a function
  // instead of keeping the key.
  const renamed = renameKeys({ a: "x", toString: "y" }, { b: 1, a: 2, constructor: 3 })
  expect(Object.entries(renamed)).toEqual([
    ["b", 1],
    ["x", 2],
    ["constructor", 3],
  ])
})

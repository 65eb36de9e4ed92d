/*
 * Checks the predicates that decide about rendering again, and the splitting of lists.
 */
import { expect, test } from "vitest"
import { chunkArray, shouldUpdateCollection, shouldUpdateObject } from "./changes"

/**
 * Only `newModifications` has an entry, so a predicate limited to other kinds must return false.
 */
const modified = { insertions: [], deletions: [], newModifications: [1], oldModifications: [] }

// The predicates run while this table is built. An omitted argument means all kinds, but `null` is
// treated like an empty list.
test.each([
  ["any kind", shouldUpdateCollection()(modified), true],
  ["another kind", shouldUpdateCollection(["insertions"])(modified), false],
  ["no kind", shouldUpdateCollection([])(modified), false],
  ["null", shouldUpdateCollection(null)(modified), false],
  [
    "deleted",
    shouldUpdateObject<{ name: string }>(["name"])({ deleted: true, changedProperties: [] }),
    true,
  ],
  [
    "another property",
    shouldUpdateObject<{ name: string }>(["name"])({ changedProperties: ["about"] }),
    false,
  ],
  [
    "the property",
    shouldUpdateObject<{ name: string }>(["name"])({ changedProperties: ["about", "name"] }),
    true,
  ],
  ["no property", shouldUpdateObject()({ changedProperties: ["name"] }), false],
])("whether to render again for %s", (_, result, expected) => expect(result).toBe(expected))

// Slices start at 0, 2 and 4, so the last chunk holds the one remaining item.
test("splitting a list empties it", () => {
  const list = [1, 2, 3, 4, 5]
  expect(chunkArray(list, 2)).toEqual([[1, 2], [3, 4], [5]])
  expect(list).toEqual([])
})

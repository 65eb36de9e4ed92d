/*
 * Checks the text for missing, empty and complete selections, and that groups keep the order in
 * which their parents first appear.
 */
import { expect, test } from "vitest"
import { describeCategories } from "./describeCategories"

/**
 * The name also serves as the id, because only the first id matters.
 */
const category = (name: string, parentName?: string) => ({ id: name, name, parentName })

test.each([
  [undefined, undefined],
  [[], undefined],
  [[{ id: "-1", name: "All categories" }, category("Yoga", "Sport")], undefined],
  [
    [category("Yoga", "Sport"), category("Cinema", "other"), category("Chess", "Sport")],
    "Sport: Yoga; Chess; Cinema",
  ],
  [[category("Cinema", "other"), category("Yoga", "Sport")], "Cinema; Sport: Yoga"],
])("%j becomes %s", (chosen, expected) => {
  expect(describeCategories(chosen)).toBe(expected)
})

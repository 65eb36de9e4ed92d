/*
 * Checks initials against names with stray spaces, joined emojis, combining accents and scripts
 * that have no capital letters.
 */
import { expect, test } from "vitest"
import { initialsOf } from "./initialsOf"

test.each([
  ["ann lee grey", "AL"],
  [" ann ", "A"],
  ["ann  lee", "A"],
  ["   ", ""],
  ["👩‍👩‍👧 family", "👩‍👩‍👧F"],
  ["é́lise ñ", "É́Ñ"],
  ["王小明", "王"],
  ["محمد علي", "م\u200Cع"],
])("%j gives %j", (title, expected) => {
  expect(initialsOf(title)).toBe(expected)
})

/*
 * Checks that entries are read from complete, limited, bare and cut-off lists of JSON.
 */
import { expect, test } from "vitest"
import { decodeFirstEntries } from "./json"

/**
 * Brackets and escaped quotes within strings must not change the nesting depth that the parser
 * counts.
 */
const entries = [{ text: 'a "]}' }, { list: [{}, { text: "[\\" }] }, { text: "c" }]
const whole = JSON.stringify({ size: 3, content: entries, last: true })

test.each([
  [whole, 5, 3],
  [whole, 2, 2],
  [JSON.stringify(entries), 5, 3],
  // Ends within the text of the second entry.
  [whole.slice(0, whole.indexOf("[\\\\") + 2), 5, 1],
  [whole.slice(0, whole.indexOf("[") + 1), 5, 0],
  ["", 5, 0],
])("reads the complete entries of %s, at most %d", (text, count, expected) => {
  expect(decodeFirstEntries(text, count)).toEqual(entries.slice(0, expected))
})

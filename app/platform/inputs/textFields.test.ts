/*
 * Checks `placeCaret` with texts in which a bar marks the caret.
 */
import { expect, test } from "vitest"
import { placeCaret } from "."

test.each([
  ["a comma becomes a point", "1,|5", "1.5", 2],
  ["a digit typed within groups", "129|3 4567", "1293 4567", 3],
  ["before the digit that a new group begins with", "1293|4 567", "1293 4567", 5],
  ["doubled blanks vanish", "ab  |cd", "abcd", 2],
  ["a blank added at the end", "1234|", "1234 ", 5],
  ["nothing is left", "abc|", "", 0],
])("the caret stays at its letter: %s", (_, typed, shown, position) => {
  // "1,|5" is passed as "1,5" with caret 2: one character stays behind it.
  expect(placeCaret(typed.replace("|", ""), typed.indexOf("|"), shown)).toBe(position)
})

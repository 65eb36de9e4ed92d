/*
 * Checks where `shortenText` cuts. Each row has a title, the text, the limit and the expected
 * result.
 */
import { expect, test } from "vitest"
import { shortenText } from "./shortenText"

// With the limit 5, "ab😀😀" would be cut between the halves of the second emoji, so the cut moves
// to 4.
test.each([
  ["not longer than the limit", "one two", 7, "one two"],
  ["cut at a space", "one two three", 9.9, "one two"],
  ["a space right after the limit", "one two three four", 13, "one two"],
  ["no spaces", "你好你好你好", 4.5, "你好你好"],
  ["a space only at the beginning", "啊 你好你好你好你好", 8, "啊 你好你好你好"],
  ["a list", "egg\n".repeat(60), 300, "egg\n".repeat(60)],
  ["hundreds of empty lines", `one\n\ntwo${"\n".repeat(200)}three`, 300, "one\n\ntwo"],
  ["within an emoji", "ab😀😀", 5, "ab😀"],
  ["within a name", "Hello to ºº1$Anna Maria Leeºº!", 20, "Hello to"],
  [
    "within a name right at the beginning",
    "ºº1$Anna Maria Leeºº hello",
    12,
    "ºº1$Anna Maria Leeºº",
  ],
])("%s", (_, text, maxLength, expected) => {
  expect(shortenText(text, maxLength)).toBe(expected)
})

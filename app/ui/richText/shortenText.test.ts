import { expect, test } from "vitest"
import { shortenText } from "./shortenText"

test.each([
  ["as long as allowed", "one two", 7, "one two"],
  ["up to a blank", "one two three", 9.9, "one two"],
  ["a blank right behind the limit", "one two three four", 13, "one two"],
  ["no blank", "你好你好你好", 4.5, "你好你好"],
  ["a blank only at the beginning", "啊 你好你好你好你好", 8, "啊 你好你好你好"],
  ["as many lines as allowed", "\n".repeat(14), 300, "\n".repeat(14)],
  ["many blank lines", `one\n\ntwo${"\n".repeat(50)}three`, 300, "one\n\ntwo"],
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

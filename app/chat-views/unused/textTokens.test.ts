/*
 * Checks how a caret position in the displayed text maps to the stored text, and which word ends
 * there.
 */
import { expect, test } from "vitest"
import { storedLengthBefore, wordBefore } from "./textTokens"

const [ann, lee] = ["ºº12$Annºº", "º_º5$Max Leeº_º"]
/**
 * Lee's token has 15 characters but is shown with 8, so in the case with two names 23 displayed
 * characters stand for 30 stored ones.
 */
const show = (token: string) => (token === ann ? "@Anna Bell" : "*Max Lee")

test.each([
  ["plain", "hello world", 5, "hello", "hello"],
  ["at the start", `${ann} hi`, 0, "", ""],
  ["after a name", `Hi ${ann}, you`, 13, `Hi ${ann}`, ann],
  ["inside a name", `Hi ${ann}, you`, 6, `Hi ${ann}`, ann],
  ["after two names", `${ann} ${lee} #ne`, 23, `${ann} ${lee} #ne`, "#ne"],
  ["after the end", "hello", 9, "hello", "hello"],
])("text before the caret: %s", (_, stored, place, before, word) => {
  const length = storedLengthBefore(stored, place, show)
  expect(stored.slice(0, length)).toBe(before)
  expect(wordBefore(stored, length)).toBe(word)
})

/*
 * Runs the text patterns on samples, mostly from tables that pair a text with its expected result.
 * A failed `exec` becomes undefined through optional chaining, so undefined in a row means that
 * the text must not match.
 */
import { expect, test } from "vitest"
import {
  EMAIL_REG_EXP,
  HASHTAG_REG_EXP,
  LINK_DETECTION_REGEX,
  SPECIAL_CHARS,
  USER_ID_IN_MENTION_REGEX,
  USER_MENTION_REGEXP,
  USER_PATIENT_REGEXP,
} from "./patterns"

test.each([
  ["each name alone", "ºº1$Annºº and ºº2$Bobºº", ["1", "Ann"]],
  ["a space at the name's end", "ºº12$Ann ºº", ["12", "Ann "]],
  ["no name", "ºº12$ºº", undefined],
  ["a letter in the id", "ºº1a$Annºº", undefined],
  ["a name over two lines", "ºº1$An\nnºº", undefined],
])("mention: %s", (_, text, expected) => {
  expect(USER_MENTION_REGEXP.exec(text)?.slice(1)).toEqual(expected)
})

test("ids of mentions, patients, links", () => {
  // With the g flag, `match` returns whole matches without groups, so the marks around the ids
  // remain.
  expect("ºº1$Annºº ºº22$Bobºº".match(USER_ID_IN_MENTION_REGEX)).toEqual(["ºº1$", "ºº22$"])
  expect(USER_PATIENT_REGEXP.exec("º_º7$Ann Leeº_º")?.slice(1)).toEqual(["7", "Ann Lee"])
  // The link runs to the next white space and therefore keeps the comma.
  expect(LINK_DETECTION_REGEX.exec("see https://a.example/b, now")?.[0]).toBe(
    "https://a.example/b,",
  )
})

test.each([
  ["#news", "#news"],
  ["the #big_news-2. and more", " #big_news-2"],
  ["version #v2.1...", " #v2.1"],
  ["in #हिन्दी और", " #हिन्दी"],
  ["ที่ #ข่าวดี วันนี้", " #ข่าวดี"],
  ["the Persian #می‌خواهم", " #می‌خواهم"],
  ["in #Новости дня", " #Новости"],
  ["a#b", undefined],
  ["# alone", undefined],
  ["#party🎉time", "#party"],
  ["a letter of Unicode 7: #ab\u{37F}", " #ab"],
])("hashtag in %s", (text, expected) => {
  // Group 0 includes the white space before the "#", hence the leading spaces in the table.
  expect(HASHTAG_REG_EXP.exec(text)?.[0]).toBe(expected)
})

test("a hashtag may begin with 48,474 characters", () => {
  // Every UTF-16 code unit is tried alone, so a change to the letters, digits, "-" or "_" alters
  // the count.
  const characters = Array.from({ length: 0x10000 }, (_, code) => String.fromCharCode(code))
  expect(characters.filter((character) => HASHTAG_REG_EXP.test(`#${character}`))).toHaveLength(
    48_474,
  )
})

test("special characters are removed from a topic name", () => {
  expect("My big-topic_2! (new).".replace(SPECIAL_CHARS, "")).toBe("Mybig-topic_2new")
})

test.each([
  ["Ann.Lee+news@Example.ORG", true],
  ["анна@пример.рф", true],
  ['"Ann \\"Lee"@example.org', true],
  ["ann@sub-domain.a.example", true],
  ["ann@example", false],
  ["ann@example.c0", false],
  ["ann@example.org, bob@example.org", false],
])("e-mail %s: %s", (text, expected) => {
  // The last label must begin and end with a letter, which rules out "c0".
  expect(EMAIL_REG_EXP.test(text)).toBe(expected)
})

// A pattern that tries all combinations would never end.
test.each([
  ["dots", `a@${"a.".repeat(1000)}1`],
  ["words after a quotation mark", `"${"so ".repeat(1000)}`],
])("a long text that is almost an address is refused: %s", (_, text) => {
  // The first text fails only at its final digit, the second for want of a closing quotation mark.
  expect(EMAIL_REG_EXP.test(text)).toBe(false)
})

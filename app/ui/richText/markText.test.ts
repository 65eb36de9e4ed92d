/*
 * Checks how a text is split into marks. Most cases are rows with a text, the expected marks from
 * left to right, and sometimes options. Each row is checked twice: for its marks, and for whether
 * the joined parts give back the input. The last test is only about speed.
 */
import { expect, test } from "vitest"
import { type MarkOptions, markText } from "./markText"

/** Lists the marks of a text, such as "hashtag #fun". */
const marked = (text: string, options?: MarkOptions) =>
  markText(text, options)
    .filter((part) => typeof part !== "string")
    .map((mark) => `${mark.kind} ${mark.text}`)

test("splits a text into marks and the plain text between them", () => {
  // The space before "#fun" stays in the plain text. No empty string follows the hashtag, because
  // `cut` drops empty parts.
  expect(markText("Hi ºº12$Annaºº, see #fun")).toEqual([
    "Hi ",
    { kind: "mention", text: "ºº12$Annaºº", id: "12", name: "Anna" },
    ", see ",
    { kind: "hashtag", text: "#fun" },
  ])
})

// Some rows depend on the order of the finders. With the search value "ann", the mention and the
// link are cut out first, so only the last "Ann" is found. A search also replaces the finders for
// hashtags and phone numbers, so "#an" yields just "an".
test.each<[string, string[], MarkOptions?]>([
  ["#a #b-c #Привет x#d", ["hashtag #a", "hashtag #b-c", "hashtag #Привет"]],
  ["ºº1$Ann #xºº #y", ["mention ºº1$Ann #xºº"], { disableHashTag: true }],
  ["ºº1$Annºº º_º2$Bobº_º", ["patient º_º2$Bobº_º"], { disableUserMention: true }],
  ["ºº1$Annºº º_º2$Bobº_º", ["mention ºº1$Annºº"], { disableUserPatient: true }],

  ["(see https://a.example/b_(c)?d=1#e).", ["link https://a.example/b_(c)?d=1#e"]],
  ["go to Example.com, or www.example.org!", ["link Example.com", "link www.example.org"]],
  [
    "https://a.example这是 https://a.example/x，这 b.com/这 https://a.example/wiki/中文",
    [
      "link https://a.example",
      "link https://a.example/x",
      "link b.com/",
      "link https://a.example/wiki/中文",
    ],
  ],
  ["pelno://room/42 请看https://a.example，", ["link pelno://room/42", "link https://a.example"]],
  ["javascript:alert(1) data:text/html,x file:///etc vbscript:x", []],
  ["index.js v1.2.3 e.g. done.Next", []],
  // A browser would open the host after the "@", but users would take the first one for the target.
  ["https://bank.example@evil.example", ["link https://bank.example"]],

  ["Write to <ann.lee@example.com>.", ["email ann.lee@example.com"]],
  [
    "请联系ann@example.com。 jörg@müller.example",
    ["email ann@example.com", "email jörg@müller.example"],
  ],
  ["a@b @ann me@ @example.c0", []],

  ["+49 151 2345-6789, 0151/2345678", ["phone +49 151 2345-6789", "phone 0151/2345678"]],
  ["(030) 1234567; 04 12 34 56 78", ["phone (030) 1234567", "phone 04 12 34 56 78"]],
  ["415-555-2671 or (415) 555-2671", ["phone 415-555-2671", "phone (415) 555-2671"]],
  ["01.02.2024 2024-05-12 10:30, 1 000 000 000, order 1234567890, 0.1234567, DE89370400440532", []],

  ["Anna and Dan #an", ["found An", "found an", "found an", "found an"], { searchValue: "an" }],
  ["a (b) [c", ["found (b"], { searchValue: "(b" }],
  ["İstanbul STRASSE ПРИВЕТ", ["found ПРИВЕТ"], { searchValue: "привет" }],
  [
    "ºº1$Annºº www.ann.com Ann",
    ["mention ºº1$Annºº", "link www.ann.com", "found Ann"],
    { searchValue: "ann" },
  ],

  ["one #line", ["line one #line"], { activeMessage: true }],
  ["two\nlines", [], { activeMessage: true }],
])("%s", (text, expected, options) => {
  expect(marked(text, options)).toEqual(expected)
  const parts = markText(text, options).map((part) => (typeof part === "string" ? part : part.text))
  // `findLinks` searches a copy in which some letters are replaced by spaces. A shifted index, or
  // such a space within a mark, would show up here.
  expect(parts.join("")).toBe(text)
})

// If the time grew with the square of the length, the test would exceed its time limit.
test("long repetitive texts don't block the client", () => {
  // Each part is repeated to about 500,000 characters: "ºº1$a" has 5, so it occurs 100,000 times.
  // Nothing is asserted, the calls only have to finish in time.
  for (const part of ["a", "1", "a@", "a.", "1 ", "(0", "+1", "#", "º", "ºº1$a", "http://", "中"]) {
    markText(part.repeat(500_000 / part.length))
  }
})

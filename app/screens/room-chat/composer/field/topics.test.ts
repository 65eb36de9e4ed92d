/*
 * Checks how the word at the caret leads to suggestions, and when a typed hashtag counts as a
 * finished topic. The bar in a case is removed from the text, and its index is passed on as the
 * caret.
 */
import { expect, test } from "vitest"
import type { User } from "@/data/protocol"
import { hasNamedTopic } from "./namedTopic"
import { showStored } from "./shownText"
import { findMentionUsers, getTopicsForDropdown, wordAt } from "./suggestions"

const topicsOf = (...names: string[]) => names.map((name) => ({ id: name, name }))

/** "|" marks the caret. */
test.each([
  ["hello @an|", "@an"],
  ["hello @a|nna", "@a"],
  ["@|", "@"],
  ["one\n@an|", "@an"],
  ["@ann |", ""],
])("the word at the caret of %j is %j", (typed, expected) => {
  expect(wordAt(showStored(typed.replace("|", "")), typed.indexOf("|"))).toBe(expected)
})

test("a complete mention causes no new suggestions", () => {
  const shown = showStored("ºº1$Ann Leeºº")
  // The token is split at the space in the name, so the word is "Leeºº" and doesn't start with
  // "@". An empty array would mean that a search took place without a result.
  expect(findMentionUsers([], wordAt(shown, shown.text.length))).toBeUndefined()
})

test("people and topics are found by their shown names", () => {
  const members = [{ visibleAs: "Ann" }, { visibleAs: "Susanne" }, { visibleAs: "Bob" }] as User[]
  const names = (word: string) => findMentionUsers(members, word)?.map((user) => user.visibleAs)
  // Case is ignored and the match can lie inside of a name, as in "Susanne".
  expect(names("@ANN")).toEqual(["Ann", "Susanne"])
  expect(names("@")).toHaveLength(3)
  expect(names("@x")).toEqual([])
  expect(names("ann")).toBeUndefined()

  // The first topic is searched by its display name "Payments", not by its stored name.
  const topics = topicsOf("__payments_topic__", "Soup", "General")
  const found = (lastWord: string) =>
    getTopicsForDropdown({ topics, lastWord })?.map(({ name }) => name)
  expect(found("#")).toEqual(["Payments", "Soup", "General"])
  expect(found("#P")).toEqual(["Payments", "Soup"])
  expect(found("soup")).toBeUndefined()
})

test.each([
  ["#soup|", true],
  ["#Soup|", false],
  ["#sou|", false],
  ["#art|", false],
  ["#art |", true],
  ["#art| and more", false],
  ["#art and more|", true],
  ["#artists|", true],
  ["one#soup|", false],
  ["#soups|", false],
])("%s names its topic completely: %s", (typed, expected) => {
  const topics = topicsOf("soup", "art", "artists")
  // In "#art|" the caret is at the end and "artists" could still follow, so the answer is false.
  // The space in "#art |" moves the caret on and settles it.
  expect(hasNamedTopic(typed.replace("|", ""), typed.indexOf("|"), topics)).toBe(expected)
})

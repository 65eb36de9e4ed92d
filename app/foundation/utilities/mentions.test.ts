/*
 * Checks that encoded mentions turn into readable names, and that a chosen suggestion replaces the
 * word before the cursor while the other text stays.
 */
import { expect, test } from "vitest"
import {
  decodePatientMentionsWithFallback,
  decodeUserMentionsWithFallback,
  getFullNamePatient,
  getMessageWithSuggestAutocompleteValue,
} from "./mentions"

test("mentions become names", () => {
  // The third mention has an empty name, so it stays as it is.
  expect(decodeUserMentionsWithFallback("ºº1$Annºº, ºº2$Bob Leeºº and ºº3$ºº")).toBe(
    "@Ann, @Bob Lee and ºº3$ºº",
  )
  const patient = getFullNamePatient({ id: 7, firstName: "Ann", lastName: "Lee" })
  expect(decodePatientMentionsWithFallback(`see ${patient}`)).toBe("see *Ann Lee")
})

test.each([
  ["the only word", "@an|", "#new "],
  ["the last word", "hello @an|", "hello #new "],
  ["a word in the middle", "hello @an| bye", "hello #new  bye"],
  ["the first word", "@an|bye", "#new bye"],
  ["a word without a mark", "an|", "#new "],
  ["a word below other lines", "Dear all,\n@an|", "Dear all,\n#new "],
  ["nothing", "|bye", "#new bye"],
])("a suggestion replaces %s", (_, typed, expected) => {
  const selection = { current: { end: typed.indexOf("|") } }
  const text = typed.replace("|", "")
  expect(getMessageWithSuggestAutocompleteValue("#new", text, selection)).toBe(expected)
})

/*
 * Checks the way from stored tokens to shown names and back again. The typing cases give the
 * stored text, the text after the user's change and the stored text that must result, so they show
 * which mentions survive a change. The last test covers the writing, renaming and reading of
 * tokens.
 */
import { expect, test } from "vitest"
import {
  followTyping,
  getMentionsFromMessage,
  renameMentions,
  replacePart,
  showStored,
  storedBefore,
  writeMention,
} from "./shownText"

/**
 * The names are alike on purpose: two are equal and the third begins the same, so only positions
 * can tell their mentions apart.
 */
const [ann, anna, otherAnn] = ["ºº1$Annºº", "ºº2$Annaºº", "ºº3$Annºº"]
const patient = "º_º5$Max Leeº_º"

test("tokens are shown as names, and the text before a position can be restored", () => {
  const shown = showStored(`Hi ${ann}, ${patient}!`)
  expect(shown.text).toBe("Hi @Ann, *Max Lee!")
  expect(storedBefore(shown, 8)).toBe(`Hi ${ann},`)
  expect(storedBefore(shown, 5)).toBe("Hi @A")
  expect(storedBefore(showStored(ann), 4)).toBe(ann)
})

/** "|" marks the caret. */
test.each([
  ["a letter before a mention", `${ann}`, "x|@Ann", `x${ann}`],
  ["a letter right after a mention", `${ann}`, "@Annx|", `${ann}x`],
  ["a letter inside of a mention", `${ann} yes`, "@Axnn| yes", "@Axnn yes"],
  ["a deleted letter of the name", `Hi ${ann} yes`, "Hi @An| yes", "Hi @An yes"],
  ["the longer of two names that begin alike", `${ann} ${anna}`, "@Ann @Ann|", `${ann} @Ann`],
  ["the first of two equal names", `${ann} ${otherAnn}`, "|@Ann", otherAnn],
  ["the second of two equal names", `${ann} ${otherAnn}`, "@Ann |", `${ann} `],
  ["an emoji between two mentions", `${ann}${anna}`, "@Ann👩‍👩‍👧|@Anna", `${ann}👩‍👩‍👧${anna}`],
  ["a word from an input method", `你 ${ann}`, "你好| @Ann", `你好 ${ann}`],
  ["a pasted token", "Hi ", `Hi ${ann}|`, `Hi ${ann}`],
  ["everything replaced", `${ann} ${anna}`, "no|", "no"],
  ["nothing left", `${ann}`, "|", ""],
  ["a patient's mention", `${patient} is here`, "*Max Lee was| here", `${patient} was here`],
])("typing keeps the mentions that it doesn't touch: %s", (_, stored, typed, expected) => {
  // The index of the bar is also the caret in the text without it, because nothing before the bar
  // is removed.
  const [text, caret] = [typed.replace("|", ""), typed.indexOf("|")]
  expect(followTyping(showStored(stored), text, caret)).toBe(expected)
})

test("a chosen name replaces the typed one, and can't forge tokens or topics", () => {
  const token = writeMention({ id: "7", name: "Bºº8$ob\nLee #x" })
  expect(token).toBe("ºº7$B8$ob Lee xºº")
  // Nothing is left of this name, so the id takes its place.
  expect(writeMention({ id: "7", name: "º" })).toBe("ºº7$7ºº")
  // Knows only user 1, so the token of user 2 must come back unchanged.
  const nameOf = (id: string) => (id === "1" ? "Ann Lee" : undefined)
  expect(renameMentions(`${ann} ${anna}`, nameOf)).toBe(`ºº1$Ann Leeºº ${anna}`)
  const shown = showStored(`${ann} @b ${anna}`)
  expect(replacePart(shown, { start: 5, end: 7 }, token)).toBe(`${ann} ${token} ${anna}`)
  // Repeated users stay in the list, and the patient's token is skipped.
  expect(getMentionsFromMessage({ value: `${ann}${token}${patient}${ann}` })).toEqual([
    "1",
    "7",
    "1",
  ])
  expect(getMentionsFromMessage({ value: "@Ann" })).toBeUndefined()
})

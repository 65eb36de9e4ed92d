/*
 * Checks that stored tokens are decoded to readable names and that edited text is encoded back to
 * tokens. Encoding needs the previous stored text, since only mentions found there may become
 * tokens again.
 */
import { expect, test } from "vitest"
import { UtilityTextParser } from "./UtilityTextParser"

/**
 * One id is a number although tokens contain text, and one name contains replacement patterns of
 * `String.replace`, which must appear literally.
 */
const users = [
  { id: "12", name: "Anna" },
  { id: 13, name: "Ann" },
  { id: "14", name: "$& $1" },
]
const patients = [{ id: "5", firstName: "Max", lastName: "Lee" }]

const [anna, ann, dollar] = ["ºº12$Annaºº", "ºº13$Ann of oldºº", "ºº14$xºº"]
const [stranger, patient, unknownPatient] = ["ºº99$Bobºº", "º_º5$Mº_º", "º_º6$Nº_º"]

test.each([
  [`Hi ${anna}, ${ann}!`, "Hi @Anna, @Ann!"],
  [`${dollar}${stranger}`, "@$& $1@Bob"],
  [`${patient}, ${unknownPatient}`, "*Max Lee, * "],
  ["ºº12$Ann\naºº", "ºº12$Ann\naºº"],
  ["", ""],
  [undefined, undefined],
])("%s is displayed as %s", (stored, shown) => {
  expect(UtilityTextParser.decode(users, patients, stored)).toBe(shown)
  // Unedited text must give back the exact token, even with an outdated name such as "Ann of old".
  expect(UtilityTextParser.encode(users, patients, stored, shown)).toBe(stored)
})

test.each([
  ["a letter of the name is deleted", anna, "@Ann", "@Ann"],
  ["the name is moved", `${anna} hello`, "hello @Anna", `hello ${anna}`],
  ["the name is typed a second time", anna, "@Anna @Anna", `${anna} @Anna`],
  ["the same user is mentioned twice", `${anna} ${anna}`, "@Anna, @Anna", `${anna}, ${anna}`],
  ["one name is the beginning of another", `${ann} ${anna}`, "@An @Anna", `@An ${anna}`],
  ["one name is the beginning of another, moved", `${ann} ${anna}`, "@Anna @Ann", `${anna} ${ann}`],
  [
    "an email address before an unknown user",
    stranger,
    "a@b.example @Bob",
    `a@b.example ${stranger}`,
  ],
  ["the text contains the token itself", anna, `@Anna ${anna}`, `@Anna ${anna}`],
  ["nothing was stored", "", "@Anna", "@Anna"],
  ["users and patients", `${anna} ${patient}`, "*Max Lee @Anna!", `${patient} ${anna}!`],
  ["everything is deleted", anna, "", ""],
])("%s", (_, stored, edited, expected) => {
  expect(UtilityTextParser.encode(users, patients, stored, edited)).toBe(expected)
  expect(UtilityTextParser.encode(null, undefined, "", edited)).toBe(edited)
})

/*
 * Checks who gets to see a phone number in full, and that other sign-in names are never masked.
 */
import { expect, test } from "vitest"
import { describeRecipient } from "./describeRecipient"

const phone = "+4915112345678"
// Rows without a fourth value expect the whole number. The mask has 11 asterisks, one for each
// digit after +49.
test.each([
  ["a stranger's number", { recipient: phone }, false, "+49***********"],
  ["a number that is visible to everyone", { recipient: phone, numberAvailability: true }, false],
  ["the number of somebody in the address book", { recipient: phone, contact: {} }, false],
  ["the viewer's number", { recipient: phone }, true],
])("%s", (_, user, isOwn, text = phone) => {
  const described = describeRecipient({ numberAvailability: false, ...user }, isOwn)
  expect(described).toEqual({ text, isPhone: true })
})

test("a user name is visible", () => {
  const user = { recipient: "ann@example.com", numberAvailability: false }
  expect(describeRecipient(user, false)).toEqual({ text: "ann@example.com", isPhone: false })
})

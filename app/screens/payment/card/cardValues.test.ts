/*
 * Checks the pure functions behind the card form: how typed text is reshaped, when the button is
 * enabled, which messages appear and what the card provider receives. The values are built by
 * `fill` through startCard and changeNumber, as in the form, so the brand is recognised from the
 * number. The clock is fixed, because the check of the expiry depends on today's date.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import {
  type CardValues,
  changeExpiry,
  changeNumber,
  findErrors,
  isComplete,
  startCard,
  toPaymentParams,
} from "./cardValues"

// In January 2027 a card with 01/27 can still be used, while 12/26 has just expired.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2027-01-15T12:00:00Z") }))
afterEach(() => void vi.useRealTimers())

test.each([
  ["4242-4242-4242-4242", "4242 4242 4242 4242"],
  ["378282246310005", "3782 822463 10005"],
  ["4", "4"],
  // More digits than a card without a known brand, or of the brand, can have.
  ["00000000000000000", undefined],
  ["3782822463100059", undefined],
  ["42424242424242424242", undefined],
])("the card number %s is shown as %s", (typed, shown) => {
  expect(changeNumber(typed)?.number).toBe(shown)
})

test("the slash is put in while typing, and can be deleted", () => {
  // Passes each text on together with the result of the one before, starting from an empty field,
  // as the form does.
  const type = (...texts: string[]) => texts.reduce((shown, text) => changeExpiry(text, shown), "")
  expect(type("1", "12", "123", "12/34")).toBe("12/34")
  expect(type("1234")).toBe("12/34")
  for (const pasted of ["12 / 2034", "12/2034", "122034"]) expect(type(pasted)).toBe("12/34")
  expect(type("12/34", "12/345")).toBe("12/34")
  // The text has become shorter, so it is left alone. If the slash were put back here, the user
  // could never delete it.
  expect(type("12/3", "123")).toBe("123")
})

/**
 * The changes come last, so they win over the defaults. The defaults have three digits for the
 * security code and the zip code, which is enough for Visa but not for American Express.
 */
const fill = (number: string, changes: Partial<CardValues> = {}, country = "US"): CardValues => ({
  ...startCard(country),
  ...changeNumber(number),
  expiry: "01/27",
  securityCode: "123",
  zipCode: "123",
  ...changes,
})
const [VISA, AMEX] = ["4242424242424242", "378282246310005"]

// Only lengths count here. The zip code needs at least as many characters as the security code of
// the brand, so "123" is enough for Visa, but American Express needs four in both fields.
test.each<[string, CardValues, boolean]>([
  ["all fields are filled in", fill(VISA), true],
  ["the brand isn't known", fill("4"), false],
  ["the month has one digit", fill(VISA, { expiry: "1/27" }), false],
  ["a long security code is cut off", fill(AMEX, { zipCode: "1234" }), false],
  ["the zip code is shorter than the security code", fill(AMEX, { securityCode: "1234" }), false],
  [
    "the security code has four digits",
    fill(AMEX, { securityCode: "1234", zipCode: "1234" }),
    true,
  ],
  ["a zip code is missing", fill(VISA, { zipCode: "" }), false],
  ["the country has no zip code", fill(VISA, { zipCode: "" }, "DE"), true],
  ["the country is unknown", fill(VISA, { zipCode: "" }, "XX"), true],
])("when %s, paying is possible: %s", (_, values, isPossible) => {
  expect(isComplete(values)).toBe(isPossible)
})

test("wrong values are found, each with its own message", () => {
  expect(findErrors(fill(VISA))).toEqual({})
  const wrong = { expiry: "12/26", securityCode: "12", zipCode: "---" }
  // The last digit is 1 instead of 2, which breaks the checksum, though the length is right.
  expect(findErrors(fill("4242424242424241", wrong))).toEqual({
    card: "Invalid card",
    date: "Invalid date",
    cvv: "Invalid cvv",
    zipCode: "Required",
  })
})

test("the card provider only gets the address that the form has asked for", () => {
  expect(toPaymentParams(fill(VISA, { name: "Ann" }))).toEqual({
    card: { number: "4242 4242 4242 4242", cvc: "123", expMonth: 1, expYear: 27 },
    billingDetails: { name: "Ann", address: { country: "US", postalCode: "123" } },
  })
  // Japan has no field for the zip code, so the "123" from `fill` must not be passed on.
  const { billingDetails } = toPaymentParams(fill(VISA, {}, "JP"))
  // The trip through JSON drops the keys that are undefined, here the empty name and the postal
  // code.
  expect(JSON.parse(JSON.stringify(billingDetails))).toEqual({ address: { country: "JP" } })
})

/*
 * Checks the wording of notices and orders without drawing anything. One content object with
 * distinctive values feeds all the templates, and a table lists which of these values must turn up
 * in the text for each type. The check runs in English and German, so it covers formatting and
 * translations together. The remaining tests pin down whom a notice is about and which side of an
 * order sees contact details.
 */
import { expect, test } from "vitest"
import type { MessageContent } from "@/data/protocol"
import { Localization, type MessageType } from "@/foundation"
import { describeNotice, findPersonOf } from "./describeNotice"
import { describeOrder } from "./describeOrder"

/**
 * The plans, prices and dates differ from one another, so a template that mixes up old and new
 * fails. The dates are at noon UTC, which is the same calendar day in time zones from UTC-12 up to
 * just below UTC+12.
 */
const content: MessageContent = {
  amount: 1234.5,
  amountMbtc: 0.11,
  currency: "EUR",
  url: "https://a.example/details",
  deepLink: "https://a.example/post",
  code: "4711",
  emoji: "😍",
  roomName: "Walks",
  roomType: "CHANNEL",
  planName: "Front row",
  planInterval: "MONTH",
  planIntervalCount: 3,
  endDate: "2027-03-04T12:00:00.000Z",
  trialDateEnd: "2027-04-05T12:00:00.000Z",
  subscriptionStartingDate: "2027-05-06T12:00:00.000Z",
  oldPlanName: "Back row",
  oldPrice: 5,
  oldCurrency: "USD",
  oldPlanInterval: "MONTH",
  oldPlanIntervalCount: 1,
  newPlanName: "Balcony",
  newPrice: 99,
  newCurrency: "USD",
  newPlanInterval: "YEAR",
  newPlanIntervalCount: 1,
}

/**
 * The cast drops the undefined from both types, which holds because the object above sets them.
 */
const { url, deepLink } = content as Required<MessageContent>
/**
 * The formatted forms of the values above. The year plan is expected as 12 months, since durations
 * are counted in months.
 */
const LANGUAGES = {
  en: {
    amount: "€1,234.50",
    month3: "3 months",
    month1: "1 month",
    year: "12 months",
    kind: "Channel",
    prices: ["$5.00", "$99.00"],
    end: "03/04/2027",
    trial: ["04/05/2027", "05/06/2027"],
  },
  de: {
    amount: "1.234,50 €",
    month3: "3 Monate",
    month1: "1 Monat",
    year: "12 Monate",
    kind: "Kanal",
    prices: ["5,00 $", "99,00 $"],
    end: "04.03.2027",
    trial: ["05.04.2027", "06.05.2027"],
  },
}

/** The texts that each notification must contain, in any language. */
const NOTICES: [MessageType, (language: (typeof LANGUAGES)["en"]) => string[]][] = [
  ["PAYMENT_RECEIPT", ({ amount }) => ["Maya", amount, url]],
  ["APPOINTMENT_RECEIPT", ({ amount }) => ["Maya", amount, url]],
  ["PAY_FOR_APPOINTMENT", ({ amount }) => [amount, deepLink]],
  ["PRODUCT_RECEIPT", ({ amount }) => ["Maya", amount, url]],
  ["REFERRAL_INCOME", ({ amount }) => [amount, url]],
  ["TIP_INCOME", ({ amount }) => [amount, url, deepLink]],
  ["DONATION_INCOME", ({ amount }) => [amount, url]],
  ["EMAIL_UPDATE", () => ["Maya", "1234.5", url]],
  ["OPEN_RED_ENVELOPE", () => ["1234.5", "0.11", "Maya", url]],
  ["SOMEONE_OPEN_RED_ENVELOPE", () => ["Maya", deepLink]],
  ["VERIFICATION_FINISHED", () => ["Maya"]],
  ["SUBSCRIPTION_PLAN_DEACTIVATED", ({ kind }) => ["Front row", kind, "Walks"]],
  ["SUBSCRIPTION_RENEW_REMINDER", ({ amount, month3, end }) => ["Walks", month3, amount, end]],
  ["SUBSCRIPTION_RENEW_FAILED", () => ["Walks"]],
  ["SUBSCRIPTION_PAYMENT_FAILED", () => ["Walks", url]],
  ["SUBSCRIPTION_RENEW_SUCCESS", ({ month3 }) => ["Walks", month3]],
  ["SUBSCRIPTION_RECEIPT", ({ amount }) => ["Walks", amount, url]],
  [
    "SUBSCRIPTION_UPDATED",
    ({ month1, year, prices }) => ["Walks", "Back row", month1, "Balcony", year, ...prices],
  ],
  ["SUBSCRIPTION_CANCELED", ({ month3, end }) => ["Walks", month3, end]],
  ["TRIAL_PERIOD_END", ({ amount, month3, trial }) => ["Walks", month3, amount, ...trial]],
  ["SUBSCRIPTION_INCOME", ({ amount, kind }) => ["Maya", kind, "Walks", amount, url]],
  ["REACTION_NOTIFICATION", () => ["Maya", "😍", "Walks"]],
  ["VERIFICATION", () => ["4711"]],
]

test.each(["en", "de"] as const)("notices in %s name what they are about", async (language) => {
  // The language is global state, so it has to be active before any text is built. Tests that
  // compare English wording activate it themselves.
  await Localization.activate(language, false)
  // German formatting puts a no-break space between number and currency sign. Replacing it lets
  // the table above use ordinary spaces.
  const texts = NOTICES.map(([type]) =>
    describeNotice(type, content, "Maya").replaceAll("\u00a0", " "),
  )
  for (const [index, [type, values]] of NOTICES.entries()) {
    // Collects the values that the text lacks, so the expected result is an empty list.
    const missing = values(LANGUAGES[language]).filter((value) => !texts[index]?.includes(value))
    // The type and the text stand on both sides and can't differ. They are there so that a failure
    // shows which notice lacks what.
    expect([type, missing, texts[index]]).toEqual([type, [], texts[index]])
  }
  // A set drops duplicates, so its size falls short if two types share a text, for example when
  // both point to the same template.
  expect(new Set(texts).size).toBe(NOTICES.length)
  // Missing values must not appear as code in the text.
  for (const [type] of NOTICES)
    expect(describeNotice(type)).not.toMatch(/undefined|NaN|Invalid|[{}]/)
  // Month 13 doesn't exist, so the date can't be formatted and has to appear as it was sent.
  expect(describeNotice("SUBSCRIPTION_CANCELED", { endDate: "2027-13-45" })).toContain("2027-13-45")
})

test("a notification is about the first user in its content", () => {
  // The ids are listed in reverse order of precedence, which shows that their position in the
  // object doesn't matter.
  expect(findPersonOf({ accountId: "5", openerId: "4", creatorId: "3" })).toBe("3")
  // A number must come back as a string. The cast gets it past the type, which expects a string.
  expect(findPersonOf({ senderId: 6 } as object)).toBe("6")
  expect(findPersonOf({})).toBeUndefined()
})

test("only the seller sees the contact details of the buyer", async () => {
  await Localization.activate("en", false)
  // Has a city but no street, to show that absent address parts leave no blank line or stray
  // comma.
  const order = { ...content, quantity: 2, phone: "+1202", email: "y@x.example", city: "Portland" }
  const textFor = (isCustomer: boolean, content: MessageContent = order) =>
    describeOrder({ content, isCustomer, userName: "Maya", productName: "Frame" })
  const full = { ...order, streetAddress: "14 Maple Street", apartment: "3", country: "US" }
  // The buyer's text ends with the country, although the order has a phone number and an email
  // address.
  expect(textFor(true, full)).toBe(
    "Thanks! Your payment of €1,234.50 was processed. Maya will be in touch soon!\nProduct: Frame\nQuantity: 2\nShipping Address: 14 Maple Street, 3\nPortland\nUS",
  )
  // For the seller, both follow the address, one to a line.
  expect(textFor(false)).toContain("Shipping Address: Portland\n+1202\ny@x.example")
  // Without any address the whole delivery part is empty, so the text ends with the line break
  // after the quantity.
  expect(textFor(true, { quantity: 1 })).toMatch(/Quantity: 1\n$/)
})

/*
 * Checks the sentence that a buyer reads about a plan's payments, by passing the result of
 * getPlanCharges straight to describePlanCharges. The cases share one plan of $8.00 a month and a
 * fixed today, and differ in the plan's terms and in the subscription that the viewer already has.
 */
import { expect, test } from "vitest"
import type { ProductPrice, RoomSubscription } from "@/data/protocol"
import { describePlanCharges, getPlanCharges } from "./planCharges"

/**
 * Months count from 0, so this is noon on January 31, 2027. February has no 31st day, so addMonths
 * ends on the 28th, which is the next payment in the monthly cases.
 */
const today = new Date(2027, 0, 31, 12)
const till = (day: number) => new Date(2027, 1, day).toISOString()
/**
 * This period ends on February 20, and that date wins over both the trial's February 7 and the
 * February 28 of a new month.
 */
const own = { state: "ACTIVE", currentPeriodEnd: new Date(2027, 1, 20, 12).toISOString() }

// A discount until February 3 gives 8 × 0.75 = $6.00 today but no longer applies on February 28.
// The two huge terms go past the largest date that JavaScript can hold, so the next payment falls
// back to LAST_DATE. A suspended subscription counts as unpaid: the user pays today and the new
// month starts today, not at the old period's end.
test.each<[string, object, object | undefined, string]>([
  ["a new one", {}, undefined, "Today: $8.00. Next payment: $8.00 on 02/28/2027."],
  [
    "one whose discount ends before the next payment",
    { coupon: { percentOff: 25, discountTill: till(3) } },
    undefined,
    "Today: $6.00. Next payment: $8.00 on 02/28/2027.",
  ],
  [
    "the free trial",
    { trialPeriodDays: 7 },
    undefined,
    "The first 7 days are free. Nothing to pay today. Next payment: $8.00 on 02/07/2027.",
  ],
  [
    "a free trial that ends after the last possible date",
    { trialPeriodDays: 999_999_999 },
    undefined,
    "The first 999,999,999 days are free. Nothing to pay today. Next payment: $8.00 on 01/01/275760.",
  ],
  [
    "a period that ends after the last possible date",
    { intervalCount: 4_000_000 },
    undefined,
    "Today: $8.00. Next payment: $8.00 on 01/01/275760.",
  ],
  [
    "a change of the own one",
    { trialPeriodDays: 7 },
    own,
    "Nothing to pay today. Next payment: $8.00 on 02/20/2027.",
  ],
  [
    "one whose last payment has failed",
    {},
    { ...own, state: "SUSPENDED" },
    "Today: $8.00. Next payment: $8.00 on 02/28/2027.",
  ],
])("the payments for %s", (_, terms, subscription, text) => {
  const plan = { price: 8, interval: "MONTH", intervalCount: 1, ...terms } as ProductPrice
  // The trial is allowed in each case, so it is the existing subscription alone that cancels the 7
  // free days in the change of the own one.
  const purchase = { plan, subscription: subscription as RoomSubscription, isTrialAllowed: true }
  expect(describePlanCharges(getPlanCharges(purchase, today))).toBe(text)
})

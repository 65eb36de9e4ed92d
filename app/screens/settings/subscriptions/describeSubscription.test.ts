/*
 * Checks what a row tells about a subscription, by laying each case's changes over one active
 * subscription and comparing only the fields that the case names.
 */
import { expect, test } from "vitest"
import { describeSubscription, type Subscription } from "./describeSubscription"

const plan = { id: "2", price: 4, currency: "EUR", interval: "MONTH", intervalCount: 1 }
/**
 * The matching plan comes second, so taking the first one would show "Old" and a price of 9.
 */
const subscription = {
  id: "1",
  state: "ACTIVE",
  subscriptionPlanId: "2",
  currentPeriodEnd: "2027-02-01T08:00:00.000Z",
  plans: [
    { ...plan, id: "1", price: 9, product: { name: "Old" } },
    { ...plan, product: { name: "Monthly" } },
  ],
}
/**
 * In UTC, the period ends 36 hours later but two calendar days on, so a trial has 2 days left. One
 * that ends an hour later has 0.
 */
const today = new Date("2027-01-30T20:00:00.000Z")
/**
 * One year is expected as 12 months, and a missing currency as dollars.
 */
const yearly = { ...plan, interval: "YEAR", currency: undefined, product: { name: "Yearly" } }

test.each([
  ["an active one", {}, { planName: "Monthly", terms: "€4.00/1 month • Until 02/01/2027" }],
  ["a yearly plan", { plans: [yearly] }, { terms: "$4.00/12 months • Until 02/01/2027" }],
  ["a trial", { state: "TRIALING" }, { daysLeft: 2 }],
  [
    "a trial that ends today",
    { state: "TRIALING", currentPeriodEnd: "2027-01-30T21:00:00.000Z" },
    { daysLeft: 0 },
  ],
  ["a suspended one", { state: "SUSPENDED" }, { isSuspended: true, daysLeft: 0 }],
  ["one without a plan", { plans: [] }, { terms: "Until 02/01/2027" }],
])("%s", (_, changes, expected) => {
  const given = { ...subscription, ...changes } as unknown as Subscription
  expect(describeSubscription(given, today)).toMatchObject(expected)
})

/*
 * Checks the price of a plan with the kinds of discount, the limits of their period and the
 * rounding to the smallest unit of the currency.
 */
import { expect, test } from "vitest"
import { getPlanCost } from "./prices"

/**
 * A fixed time is passed in, so the periods don't depend on the clock.
 */
const NOW = new Date("2027-03-10T12:00:00Z")
const YESTERDAY = "2027-03-09T12:00:00Z"
const TOMORROW = "2027-03-11T12:00:00Z"

// An amount wins over a percentage: 800 - 300 cents gives 5. A discount above the price leaves 1
// cent. The end of a period is excluded, so a discount until now no longer applies.
test.each([
  ["no discount", undefined, 8],
  ["an amount", { amountOff: 3, percentOff: 50 }, 5],
  ["more than the price", { amountOff: 12 }, 0.01],
  ["a percentage", { percentOff: 25 }, 6],
  ["a percentage that gives fractions of a cent", { percentOff: 33.33 }, 5.33],
  ["a discount from tomorrow on", { percentOff: 25, discountFrom: TOMORROW }, 8],
  ["a discount until now", { percentOff: 25, discountTill: NOW, isInfinite: false }, 8],
  ["an endless discount", { percentOff: 25, discountTill: YESTERDAY, isInfinite: true }, 6],
])("a plan for 8 costs with %s", (_, coupon, cost) => {
  expect(getPlanCost({ price: 8, coupon }, NOW)).toBe(cost)
})

// Yen have no smaller unit: 950 * 75 / 100 = 712.5, which rounds to 713.
test("a discount on yen leaves whole yen", () => {
  expect(getPlanCost({ price: 950, currency: "JPY", coupon: { percentOff: 25 } }, NOW)).toBe(713)
})

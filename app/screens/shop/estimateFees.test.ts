/*
 * Compares complete estimates, with and without tax.
 */
import { expect, test } from "vitest"
import { estimateFees } from "./estimateFees"

/**
 * Cases override what they name, so a taxed one has a rate of 20: 1000 - 120 - 60 leaves 820, and
 * 820 - 820 / 1.2 rounds to 137.
 */
const free = { price: "", shippingPrice: "", isTaxed: false, taxFeePct: "20" }

test.each([
  [
    { price: "10", isTaxed: true },
    { total: 1000, card: 60, platform: 120, tax: 137 },
  ],
  [{ price: "10" }, { total: 1000, card: 60, platform: 120, tax: 0 }],
  // Adding these as floating-point numbers gives 0.30000000000000004.
  [
    { price: "1.10", shippingPrice: "2.2" },
    { total: 330, card: 40, platform: 40, tax: 0 },
  ],
  [
    { price: ".", isTaxed: true },
    { total: 0, card: 30, platform: 0, tax: 0 },
  ],
])("estimates the fees of %o in cents", (entered, fees) => {
  expect(estimateFees({ ...free, ...entered })).toEqual(fees)
})

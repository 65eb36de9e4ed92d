/*
 * Checks the discount text against a table of coupons, all laid over the same plan of €8 a month,
 * so the expected price shows the arithmetic: 25% or €2 off gives €6.00, 5% off gives €7.60.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest"
import type { ProductPrice } from "@/data/protocol"
import { describeDiscount } from "./describePlan"

// The expected end dates are local times, so the zone is pinned.
beforeEach(() => void vi.stubEnv("TZ", "America/New_York"))
afterEach(() => void vi.unstubAllEnvs())

/**
 * `future` is 23:59:59.999 on 12/31/2100 in New York, five hours behind UTC, so only the day is
 * printed.
 */
const [past, future] = ["2020-01-01T00:00:00.000Z", "2101-01-01T04:59:59.999Z"]

test.each<[object | undefined, string | undefined]>([
  [undefined, undefined],
  [{ percentOff: 25, discountFrom: past, discountTill: past, isInfinite: false }, undefined],
  [{ percentOff: 25, discountFrom: future, isInfinite: true }, undefined],
  [{ percentOff: 25, isInfinite: true }, undefined],
  [
    { percentOff: 25, discountFrom: past, discountTill: past, isInfinite: true },
    "25% discount: €6.00/1 month",
  ],
  [
    { amountOff: 2, discountFrom: past, discountTill: future, isInfinite: false },
    "€2.00 discount: €6.00/1 month\nOffer valid until 12/31/2100",
  ],
  // Offered by somebody in Los Angeles.
  [
    { percentOff: 5, discountFrom: past, discountTill: "2101-01-01T07:59:59.999Z" },
    "5% discount: €7.60/1 month\nOffer valid until 01/01/2101 02:59 AM",
  ],
])("the discount %o is described as %s", (coupon, text) => {
  const period = { interval: "MONTH", intervalCount: 1 }
  const plan = { price: 8, currency: "EUR", ...period, coupon: coupon && { id: "1", ...coupon } }
  expect(describeDiscount(plan as ProductPrice)).toBe(text)
})

import { expect, test } from "vitest"
import type { ProductPrice } from "@/data/protocol"
import { describeDiscount } from "./describePlan"

const [past, future] = ["2020-01-01T00:00:00.000Z", "2100-12-31T23:59:59.999Z"]

test.each<[object | undefined, string | undefined]>([
  [undefined, undefined],
  [{ percentOff: 25, discountFrom: past, discountTill: past, isInfinite: false }, undefined],
  [{ percentOff: 25, discountFrom: future, isInfinite: true }, undefined],
  [{ percentOff: 25, isInfinite: true }, undefined],
  [{ percentOff: 25, discountFrom: past, discountTill: past, isInfinite: true }, "25% discount"],
  // The last day is the same for all users, wherever they are.
  [
    { amountOff: 2, discountFrom: past, discountTill: future, isInfinite: false },
    "€2.00 discount Offer valid until 12/31/2100",
  ],
])("the discount %o is described as %s", (coupon, text) => {
  const plan = { price: 8, currency: "EUR", coupon: coupon && { id: "1", ...coupon } }
  expect(describeDiscount(plan as ProductPrice)).toBe(text)
})

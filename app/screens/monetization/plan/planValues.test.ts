/*
 * Checks the rules in planValues without rendering anything: which values planSchema rejects, what
 * toNewPlan sends, and how the picked days become a period. The cases are small changes spread
 * over one valid plan, so each shows the effect of the fields it names. Time zone and clock are
 * replaced in one test and restored after each.
 */
import { afterEach, expect, test, vi } from "vitest"
import type { ValidationError } from "yup"
import { getPlanCost } from "@/foundation"
import {
  type PlanValues,
  pickFirstDay,
  pickLastDay,
  planSchema,
  readPlan,
  toNewPlan,
} from "./planValues"

/**
 * Valid as it stands. The trailing space in the name is there to show that toNewPlan trims it.
 */
const plan: PlanValues = {
  ...readPlan(),
  name: "Gold ",
  description: "Everything",
  price: "10",
  currency: "EUR",
  discountFrom: "2027-01-01T15:30:00.000Z",
}
const discount: Partial<PlanValues> = {
  hasDiscount: true,
  discountType: "amount",
  isInfinite: true,
}
const percent: Partial<PlanValues> = { ...discount, discountType: "percent" }

/**
 * Returns the first error as "path: message", or undefined if the values are valid. With
 * abortEarly off, yup gathers the errors in inner, which is where the paths are read from.
 */
const errorsOf = (changes: Partial<PlanValues>) => {
  try {
    planSchema.validateSync({ ...plan, ...changes }, { abortEarly: false })
  } catch (error) {
    return (error as ValidationError).inner.map(({ path, message }) => `${path}: ${message}`)[0]
  }
}

test.each<[Partial<PlanValues>, error: string | undefined]>([
  [{}, undefined],
  [{ name: "  " }, "name: This field is required"],
  [{ price: undefined }, "price: This field is required"],
  [{ price: "999" }, undefined],
  [{ price: "999.01" }, "price: Your price must be between €1 and €999"],
  [{ price: "" }, "price: Your price must be between €1 and €999"],
  [{ hasTrial: true }, "trialPeriodDays: This field is required"],
  [{ hasTrial: true, trialPeriodDays: "0" }, "trialPeriodDays: This field is required"],
  [{ hasTrial: true, trialPeriodDays: "7" }, undefined],
  [{ ...discount, amountOff: "9.99" }, undefined],
  [{ ...discount, amountOff: "10" }, "amountOff: Amount should be less than cost"],
  [{ ...discount, amountOff: "0" }, "amountOff: Amount should be more than 0"],
  [{ ...discount, amountOff: "" }, "amountOff: Amount should be more than 0"],
  [{ ...percent, amountOff: "10", percentOff: "99.99" }, undefined],
  [{ ...percent, percentOff: "100" }, "percentOff: Percent should be less than 100"],
  [{ ...percent, percentOff: "5", isInfinite: false }, "discountTill: This field is required"],
  // Hidden fields aren't checked.
  [
    { hasDiscount: false, discountType: "amount", amountOff: "12", trialPeriodDays: "0" },
    undefined,
  ],
])("%o: %s", (changes, error) => expect(errorsOf(changes)).toBe(error))

test("only the chosen options are sent, and years are counted in years", () => {
  const { discountFrom } = plan
  // The texts of the trial and of both kinds of discount are filled in while their options are
  // off, so none of them may turn up in the request.
  const typed = { ...plan, trialPeriodDays: "7", amountOff: "2.50", percentOff: "20" }
  expect(toNewPlan("5", typed)).toEqual({
    product: { name: "Gold", roomId: "5", description: "Everything" },
    price: { type: "RECURRING", price: 10, currency: "EUR", intervalCount: 1, interval: "MONTH" },
  })
  const discountTill = "2027-01-06T00:00:00.000Z"
  // No discountType is chosen here, so the "percent" from readPlan applies and percentOff is sent
  // as 20. Twelve months become one YEAR.
  const chosen = { hasTrial: true, hasDiscount: true, discountTill, months: 12 }
  expect(toNewPlan("5", { ...typed, ...chosen }).price).toMatchObject({
    trialPeriodDays: 7,
    intervalCount: 1,
    interval: "YEAR",
    coupon: { isInfinite: false, discountFrom, discountTill, percentOff: 20 },
  })
  expect(toNewPlan("5", { ...typed, ...discount }).price.coupon).toEqual({
    isInfinite: true,
    discountFrom,
    amountOff: 2.5,
  })
})

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
})

test.each([
  ["America/Los_Angeles", "16:53"],
  ["America/Los_Angeles", "09:00"],
  ["Asia/Tokyo", "07:00"],
  ["Pacific/Kiritimati", "23:30"],
  ["UTC", "00:00"],
])("a discount for today, made in %s at %s, lasts until midnight there", (zone, time) => {
  // The zone has to be set before any date is made: a date text without an offset, like the one in
  // the next line, is read in local time.
  vi.stubEnv("TZ", zone)
  vi.useFakeTimers({ now: new Date(`2027-03-14T${time}:00`) })
  const opened = { ...readPlan(), ...discount, isInfinite: false, amountOff: "2", price: "10" }
  // In Los Angeles, the last day ends at 2027-03-15T06:59:59.999Z, already the next day in UTC. In
  // Tokyo at 07:00, it is still March 13 in UTC. A period cut at UTC midnight would fail in such
  // cases.
  const { price } = toNewPlan("5", { ...opened, ...pickLastDay(opened, new Date(2027, 2, 14)) })
  const costAt = (at: Date) => getPlanCost(price as never, at)
  expect(costAt(new Date())).toBe(8)
  expect(costAt(new Date(2027, 2, 14, 23, 59, 59))).toBe(8)
  // The first moment of the next day costs the full 10 again, instead of 10 - 2 = 8.
  expect(costAt(new Date(2027, 2, 15))).toBe(10)
})

test("a day picked beyond the other end of the period moves that one too", () => {
  const [third, fifth] = [new Date(2027, 0, 3), new Date(2027, 0, 5)]
  const onFifth = { discountFrom: fifth.toISOString(), ...pickLastDay(plan, fifth) }
  // The 3rd ends before the period begins on the 5th, so the start moves back to the 3rd.
  const onThird = pickLastDay(onFifth, third)
  expect(onThird).toEqual({
    discountFrom: third.toISOString(),
    discountTill: new Date(Number(new Date(2027, 0, 4)) - 1).toISOString(),
  })
  // The reverse: the period now ends on the 3rd, so starting on the 5th moves its end to the 5th.
  expect(pickFirstDay({ ...onFifth, ...onThird }, fifth)).toEqual(onFifth)
  // The 3rd lies before the end on the 5th, so the end isn't part of the result.
  expect(pickFirstDay(onFifth, third)).toEqual({ discountFrom: third.toISOString() })
})

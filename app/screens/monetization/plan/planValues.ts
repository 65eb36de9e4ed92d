/*
 * Converts a subscription plan between the service's form and the texts that the editor works
 * with. readPlan fills the editor from a saved plan or with defaults, pickFirstDay and pickLastDay
 * return changes to the discount period, planSchema validates the values, and toNewPlan builds the
 * request from them. The options hasTrial, hasDiscount, discountType and isInfinite decide which
 * fields count, and planSchema and toNewPlan must agree on that: a field that is sent but not
 * checked could carry an invalid number.
 */
import { endOfDay, startOfDay } from "date-fns"
import { lazy, number, object, string } from "yup"
import type { HttpClient, ProductPrice } from "@/data/protocol"
import {
  type Currency,
  convertToDate,
  getCurrencySign,
  getDefaultCurrency,
  getQuantityMonth,
  hasVisibleText,
  SubscriptionIntervalType,
  SubscriptionRepeatType,
} from "@/foundation"
import { getServiceTime } from "@/platform/http"
import { texts } from "./texts"

/** What the editor of a plan shows. Numbers are the typed texts, undefined until the user types. */
export type PlanValues = {
  name: string
  description: string
  /**
   * Converted with Number later, so it needs a decimal point: Number("12,5") is NaN.
   */
  price?: string
  currency: Currency
  months: number
  hasTrial: boolean
  trialPeriodDays?: string
  hasDiscount: boolean
  /**
   * Selects which of the two texts below is checked and sent. The other one may keep what was
   * typed.
   */
  discountType: DiscountType
  amountOff?: string
  percentOff?: string
  /** The times between which the discount is given, in ISO 8601. */
  discountFrom: string
  /**
   * Required unless isInfinite is set, and left out of the request if it is.
   */
  discountTill?: string
  /** The discount has no end. */
  isInfinite: boolean
}

export type DiscountType = "amount" | "percent"

/**
 * Without a plan, the result is the start of a new one: empty texts, one month, no trial and no
 * discount. A saved plan counts as discounted if its coupon has an id, and a coupon without an
 * amountOff is read as a percentage.
 */
export const readPlan = (plan?: ProductPrice): PlanValues => {
  const { coupon, product } = plan ?? {}
  // Zero becomes undefined just like null, so an unset number leaves its field empty instead of
  // showing "0".
  const toText = (value?: number | null) => (value ? String(value) : undefined)
  const toISO = (value?: string | null) => convertToDate(value)?.toISOString()
  return {
    name: product?.name ?? "",
    description: product?.description ?? "",
    price: toText(plan?.price),
    currency: plan?.currency ?? getDefaultCurrency(),
    months: plan?.interval ? getQuantityMonth(plan.interval, plan.intervalCount) : 1,
    hasTrial: Boolean(plan?.trialPeriodDays),
    trialPeriodDays: toText(plan?.trialPeriodDays),
    hasDiscount: Boolean(coupon?.id),
    discountType: coupon?.amountOff ? "amount" : "percent",
    amountOff: toText(coupon?.amountOff),
    percentOff: toText(coupon?.percentOff),
    discountFrom: toISO(coupon?.discountFrom) ?? getServiceTime().toISOString(),
    discountTill: toISO(coupon?.discountTill),
    isInfinite: coupon?.isInfinite ?? false,
  }
}

type OfferPeriod = Pick<PlanValues, "discountFrom" | "discountTill">

/**
 * A discount begins with its first day and ends with its last day, in the time zone of the user who
 * offers it. If one of them is picked beyond the other, the other one follows.
 */
export const pickFirstDay = ({ discountTill }: OfferPeriod, day: Date): Partial<OfferPeriod> => ({
  discountFrom: startOfDay(day).toISOString(),
  ...(discountTill &&
    new Date(discountTill) < startOfDay(day) && { discountTill: endOfDay(day).toISOString() }),
})

/**
 * Returns only what changes, to be spread over the current values. With a start on January 5,
 * picking January 3 gives a period from January 3, 00:00 to 23:59:59.999. With a start earlier on
 * the picked day, only discountTill is returned and the start keeps its time.
 */
export const pickLastDay = ({ discountFrom }: OfferPeriod, day: Date): Partial<OfferPeriod> => ({
  discountTill: endOfDay(day).toISOString(),
  ...(endOfDay(day) < new Date(discountFrom) && { discountFrom: startOfDay(day).toISOString() }),
})

/** Checks only what is sent, so that a hidden field can't prevent saving. */
export const planSchema = lazy((values: PlanValues) =>
  object({
    name: filledText,
    description: filledText,
    price: numberBetween(1, 999, () =>
      texts.errorPrice({ currency: getCurrencySign(values.currency) }),
    ),
    ...(values.hasTrial && { trialPeriodDays: numberBetween(1, Infinity, texts.errorText) }),
    ...(values.hasDiscount && {
      ...(values.discountType === "amount"
        ? {
            amountOff: numberBetween(0.01, Infinity, texts.errorAmountMin).test(
              "below price",
              () => texts.errorAmountMax(),
              (amount = 0) => amount < Number(values.price ?? 0),
            ),
          }
        : {
            percentOff: numberBetween(0.01, 99.99, texts.errorPercentMin, texts.errorPercentMax),
          }),
      ...(!values.isInfinite && { discountTill: string().required(() => texts.errorText()) }),
    }),
  }),
)

/**
 * Like numberBetween, this is declared after planSchema, which works because lazy builds the
 * object only when values are validated. Trimming here affects just the check, so toNewPlan trims
 * again.
 */
const filledText = string()
  .trim()
  .test("visible", () => texts.errorText(), hasVisibleText)

/**
 * Accepts both limits themselves. An undefined value is reported as required, while an empty text
 * becomes NaN and gets the tooSmall message through typeError. Without tooLarge, both ends share
 * one message, as for the price: "0" and "999.01" read the same. The messages are functions,
 * called only when a check fails.
 */
const numberBetween = (least: number, most: number, tooSmall: Text, tooLarge = tooSmall) =>
  number()
    .required(() => texts.errorText())
    .typeError(() => tooSmall())
    .min(least, () => tooSmall())
    .max(most, () => tooLarge())

type Text = () => string

/** The service counts whole years in years, and everything else in months. */
export const toNewPlan = (roomId: string, values: PlanValues): NewPlan => {
  const { name, description, months, hasTrial, hasDiscount, discountType, isInfinite } = values
  // Six months are sent as 6 MONTH, twelve as 1 YEAR and 24 as 2 YEAR.
  const isYearly = months >= 12
  return {
    product: { name: name.trim(), roomId, description: description.trim() },
    price: {
      type: SubscriptionRepeatType.RECURRING,
      price: Number(values.price),
      currency: values.currency,
      ...(hasTrial && { trialPeriodDays: Number(values.trialPeriodDays) }),
      intervalCount: isYearly ? months / 12 : months,
      interval: isYearly ? SubscriptionIntervalType.YEAR : SubscriptionIntervalType.MONTH,
      ...(hasDiscount && {
        coupon: {
          isInfinite,
          discountFrom: values.discountFrom,
          ...(discountType === "amount"
            ? { amountOff: Number(values.amountOff) }
            : { percentOff: Number(values.percentOff) }),
          ...(!isInfinite && { discountTill: values.discountTill }),
        },
      }),
    },
  }
}

/**
 * Derived from the client's method, so a change to its parameters shows up as a type error in
 * toNewPlan.
 */
type NewPlan = Parameters<HttpClient["putProductPrice"]>[0]

import { endOfDay } from "date-fns"
import type { ProductPrice } from "@/data/protocol"
import {
  Currency,
  common,
  convertToDate,
  currencyFormat,
  describePlanPrice,
  formatDay,
  formatTime,
  getPlanCost,
  getQuantityMonth,
} from "@/foundation"
import { getServiceTime } from "@/platform/http"
import { texts } from "./texts"

/** The name, price and period of a plan. They are empty if the service doesn't know the plan. */
export const describePlan = (plan?: ProductPrice) => ({
  name: plan?.product.name ?? "",
  amount: currencyFormat(plan?.price ?? 0, plan?.currency ?? Currency.USD),
  duration: plan
    ? common.monthCount({ count: getQuantityMonth(plan.interval, plan.intervalCount) })
    : "",
})

/** The discount that a subscriber gets now, the reduced price, and until when it applies. */
export const describeDiscount = (plan: ProductPrice): string | undefined => {
  const { coupon, currency, price } = plan
  const cost = getPlanCost(plan, getServiceTime())
  if (!coupon?.id || !coupon.discountFrom || cost >= price) return undefined
  const { amountOff, percentOff, discountTill, isInfinite } = coupon
  const discount = amountOff
    ? texts.amount({ amount: currencyFormat(amountOff, currency ?? Currency.USD) })
    : texts.percent({ amount: percentOff ?? 0 })
  const offer = `${discount}: ${describePlanPrice(plan, cost)}`
  const end = isInfinite ? undefined : convertToDate(discountTill)
  return end ? `${offer}\n${texts.offerUntil({ date: describeEnd(end) })}` : offer
}

/** In another time zone than that of the seller, a discount ends in the middle of a day. */
const describeEnd = (end: Date) =>
  Number(end) === Number(endOfDay(end)) ? formatDay(end) : `${formatDay(end)} ${formatTime(end)}`

/** An ISO 8601 time as a local day. */
export const describeDay = (time?: string | null): string => {
  const date = convertToDate(time)
  return date ? formatDay(date) : ""
}

import { addDays, addMonths } from "date-fns"
import type { ProductPrice, RoomSubscription } from "@/data/protocol"
import {
  Currency,
  convertToDate,
  currencyFormat,
  formatDay,
  getPlanCost,
  getQuantityMonth,
  SubscriptionPlanState,
} from "@/foundation"
import { texts } from "./texts"

type PlanPurchase = {
  plan: ProductPrice
  /** The viewer's subscription until now. Its current period is already paid, or free. */
  subscription?: RoomSubscription
  /** The viewer hasn't had a free trial in this room yet. */
  isTrialAllowed?: boolean
}

/** What a subscription costs today, and when and how much the user pays next. */
export const getPlanCharges = (
  { plan, subscription, isTrialAllowed }: PlanPurchase,
  today: Date,
): PlanCharges => {
  const isOwn = subscription && subscription.state !== SubscriptionPlanState.SUSPENDED
  const freeDays = (!subscription && isTrialAllowed && plan.trialPeriodDays) || 0
  const months = getQuantityMonth(plan.interval, plan.intervalCount)
  const next =
    (isOwn && convertToDate(subscription.currentPeriodEnd)) ||
    convertToDate(freeDays ? addDays(today, freeDays) : addMonths(today, months)) ||
    LAST_DATE
  return {
    freeDays,
    now: isOwn || freeDays ? 0 : getPlanCost(plan, today),
    next: { date: next, amount: getPlanCost(plan, next) },
  }
}

/** For plans that end after the last year that a date can have. */
const LAST_DATE = new Date(275760, 0)

export type PlanCharges = {
  freeDays: number
  now: number
  next: { date: Date; amount: number }
}

/** The amount that the user agrees to pay, now or later. */
export const getFirstCharge = ({ now, next }: PlanCharges): number => now || next.amount

export const describePlanCharges = (
  { freeDays, now, next }: PlanCharges,
  currency: string = Currency.USD,
): string => {
  const date = formatDay(next.date)
  const amount = currencyFormat(next.amount, currency)
  if (now) return texts.chargedNow({ now: currencyFormat(now, currency), date, amount })
  const later = texts.chargedLater({ date, amount })
  return freeDays ? `${texts.freeDays({ count: freeDays })} ${later}` : later
}

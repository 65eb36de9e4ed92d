import { getCurrencies } from "@/platform/locale"
import { DONATE_LIST_PROPOSITION } from "../configuration"
import {
  Currency,
  CurrencySign,
  PaymentRule,
  SUPPORTED_CURRENCIES,
  SubscriptionIntervalType,
} from "../constants/enums"
import { Localization } from "../localization/Localization"
import { common } from "../texts/common"
import { isCurrency } from "./prices"

const SMALLEST_COST = DONATE_LIST_PROPOSITION.length
  ? Math.min(...DONATE_LIST_PROPOSITION.map(Number))
  : 1

export const isValidCost = (amount: number): boolean => amount >= SMALLEST_COST && amount < 1000

/** Whether a post must be paid for, either separately or by a subscription. */
export const isPayPost = (rule?: string | null): boolean =>
  rule === PaymentRule.PAID || rule === PaymentRule.SUBSCRIPTION

/** The number of months that a subscription price covers. */
export const getQuantityMonth = (interval: string | null | undefined, count: number): number =>
  interval === SubscriptionIntervalType.YEAR ? count * 12 : count

/**
 * Formats an amount for the current language. With a currency it has the decimals of that currency,
 * for instance none for yen, otherwise two.
 */
export const currencyFormat = (amount: number | string, currency?: string): string => {
  // The currency of a message can be any text.
  const known = isCurrency(currency) ? currency : undefined
  return getFormat(Localization.getLocale(), known).format(Number(amount))
}

/** What a subscription costs and for how long: "$8.00/1 month". */
export const describePlanPrice = (plan: PricedPlan, price = plan.price): string => {
  const count = getQuantityMonth(plan.interval, plan.intervalCount)
  return `${currencyFormat(price, plan.currency ?? Currency.USD)}/${common.monthCount({ count })}`
}

type PricedPlan = {
  price: number
  currency?: string | null
  interval?: string | null
  intervalCount: number
}

/** Creating a format takes much longer than using it. */
const getFormat = (locale: string, currency?: string): Intl.NumberFormat => {
  const key = `${locale} ${currency}`
  const format =
    formats.get(key) ??
    new Intl.NumberFormat(
      locale,
      currency
        ? { style: "currency", currency }
        : { minimumFractionDigits: 2, maximumFractionDigits: 2 },
    )
  formats.set(key, format)
  return format
}

const formats = new Map<string, Intl.NumberFormat>()

/** Adds amounts in cents, because sums of decimal fractions aren't exact. */
export const addAmounts = (...amounts: readonly number[]): number =>
  amounts.reduce((sum, amount) => sum + Math.round(amount * 100), 0) / 100

export const getCurrencySign = (currency?: string | null): string =>
  currency === Currency.EUR ? CurrencySign.EUR : CurrencySign.USD

/** The first of the device's currencies that prices can have. */
export const getDefaultCurrency = (): Currency =>
  getCurrencies()
    .map((currency) => SUPPORTED_CURRENCIES.find((supported) => supported === currency))
    .find(Boolean) ?? Currency.USD

// The local service uses this file too. It runs without a bundler, so don't import anything here.

/** Other texts aren't currencies, and formatting them would throw. */
export const isCurrency = (text?: string | null): text is string => /^[a-z]{3}$/i.test(text ?? "")

/** How many of its smallest units make up one of a currency: 100 cents, but only 1 yen. */
export const countUnits = (currency?: string | null): number => {
  if (!isCurrency(currency)) return 100
  const format = new Intl.NumberFormat("en", { style: "currency", currency })
  return 10 ** (format.resolvedOptions().maximumFractionDigits ?? 2)
}

type PricedPlan = { price?: number | null; currency?: string | null; coupon?: Coupon | null }

type Coupon = {
  amountOff?: number | null
  percentOff?: number | null
  /** The period of the discount. Without a limit, it has always applied or never ends. */
  discountFrom?: string | Date | null
  discountTill?: string | Date | null
  /** The discount has no end, whatever `discountTill` says. */
  isInfinite?: boolean | null
}

/** The price of a subscription plan with its discount. It is never free. */
export const getPlanCost = ({ price, currency, coupon }: PricedPlan, now: Date): number => {
  const units = countUnits(currency)
  const full = Math.round((price ?? 0) * units)
  if (!coupon || !isOffered(coupon, now)) return full / units
  const { amountOff, percentOff } = coupon
  const discounted = amountOff
    ? full - Math.round(amountOff * units)
    : Math.round((full * (100 - (percentOff ?? 0))) / 100)
  return Math.max(1, discounted) / units
}

const isOffered = ({ discountFrom, discountTill, isInfinite }: Coupon, now: Date): boolean =>
  !(discountFrom && now < new Date(discountFrom)) &&
  (isInfinite || !discountTill || now < new Date(discountTill))

// The local service charges with this file too. It can only load files without further imports.

type PricedPlan = { price?: number | null; coupon?: Coupon | null }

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
export const getPlanCost = ({ price, coupon }: PricedPlan, now: Date): number => {
  const cents = Math.round((price ?? 0) * 100)
  if (!coupon || !isOffered(coupon, now)) return cents / 100
  const { amountOff, percentOff } = coupon
  const discounted = amountOff
    ? cents - Math.round(amountOff * 100)
    : Math.round((cents * (100 - (percentOff ?? 0))) / 100)
  return Math.max(1, discounted) / 100
}

const isOffered = ({ discountFrom, discountTill, isInfinite }: Coupon, now: Date): boolean =>
  !(discountFrom && now < new Date(discountFrom)) &&
  (isInfinite || !discountTill || now < new Date(discountTill))

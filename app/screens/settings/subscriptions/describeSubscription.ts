import { differenceInCalendarDays } from "date-fns"
import type { HttpClient } from "@/data/protocol"
import { convertToDate, describePlanPrice, formatDay, SubscriptionPlanState } from "@/foundation"
import { texts } from "./texts"

export type Subscription = Awaited<
  ReturnType<HttpClient["getMySubscriptions"]>
>["data"]["content"][number]

/** What a row tells about a subscription. */
export const describeSubscription = (subscription: Subscription, today: Date) => {
  const { state, subscriptionPlanId, currentPeriodEnd, plans, prolongationStopped } = subscription
  const plan = plans?.find((one) => one.id === subscriptionPlanId)
  const end = convertToDate(currentPeriodEnd)
  const until = end && texts.until({ date: formatDay(end) })
  const isTrial = state === SubscriptionPlanState.TRIALING
  const isSuspended = state === SubscriptionPlanState.SUSPENDED
  return {
    planName: plan?.product.name,
    terms: [plan && describePlanPrice(plan), until].filter(Boolean).join(" • "),
    /** Of the free trial. */
    daysLeft: isTrial && end ? Math.max(0, differenceInCalendarDays(end, today)) : 0,
    /** The last payment has failed. */
    isSuspended,
    /** Until a suspended subscription is cancelled, the card can still be charged. */
    canOpen: !isSuspended || !prolongationStopped,
  }
}

/*
 * Loads the subscriptions of a room and words a single one for display. The hook keeps them in a
 * map by subscriber, so that a row can look up its own, and `describePlan` accepts the result of
 * such a lookup even when nothing was found.
 */
import { useEffect, useState } from "react"
import { useApi } from "@/data/hooks"
import type { HttpClient } from "@/data/protocol"
import {
  alertReply,
  Currency,
  common,
  convertToDate,
  currencyFormat,
  formatDay,
  getQuantityMonth,
} from "@/foundation"
import { texts } from "../texts"

/** By their subscribers. */
type Subscriptions = ReadonlyMap<string | undefined, Subscription>
/**
 * Derived from the client's reply, so it follows changes to that type.
 */
type Subscription = Awaited<
  ReturnType<HttpClient["getSubscriptionsByRoom"]>
>["data"]["content"][number]

/** The subscriptions of a room. Fetched again when the number changes. */
export const useSubscriptions = (roomId: string, count: number): Subscriptions => {
  const getSubscriptionsByRoom = useApi("getSubscriptionsByRoom")
  const [subscriptions, setSubscriptions] = useState<Subscriptions>(NONE)
  useEffect(() => {
    // Without subscribers there is nothing to request. Otherwise the count is also the requested
    // size, for example 12 for twelve subscribers.
    if (!count) return
    // Each run of the effect has its own flag. The cleanup clears it, so a late reply for a
    // previous room or count neither replaces the map nor raises an alert.
    let isCurrent = true
    const load = async () => {
      try {
        const { data } = await getSubscriptionsByRoom({ roomId, size: count })
        const content = data?.content ?? []
        // If a subscriber occurs twice, the later entry wins.
        if (isCurrent) setSubscriptions(new Map(content.map((one) => [one.subscriberId, one])))
      } catch (failure) {
        if (isCurrent) alertReply(failure)
      }
    }
    load()
    return () => {
      isCurrent = false
    }
  }, [roomId, count, getSubscriptionsByRoom])
  return subscriptions
}

const NONE: Subscriptions = new Map()

/** The plan of a subscriber and its end, or nothing if the plan is unknown. */
export const describePlan = (subscription: Subscription | undefined): string | undefined => {
  // The subscription names its plan only by id, so the plan is looked up among those delivered
  // with it. A missing subscription, list or match gives undefined.
  const plan = subscription?.plans?.find(({ id }) => id === subscription.subscriptionPlanId)
  if (!plan) return undefined
  const end = convertToDate(subscription?.currentPeriodEnd)
  return texts.subscription({
    planName: plan.product.name,
    amount: currencyFormat(plan.price, plan.currency ?? Currency.USD),
    duration: common.monthCount({ count: getQuantityMonth(plan.interval, plan.intervalCount) }),
    dateTill: end ? formatDay(end) : "",
  })
}

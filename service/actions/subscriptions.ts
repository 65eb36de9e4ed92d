/*
 * Starts subscriptions, charges them for each period, and ends or suspends them. When a period is
 * over, `endPeriod` chooses between ending the subscription and `renew`, which tries the card
 * through `charge`. The room's `subscribers` list is derived: `updateSubscribers` rebuilds it from
 * the stored subscriptions, so it has to run after a change of state.
 */
import {
  PaymentRule,
  PaymentType,
  SubscriptionPlanState,
} from "../../app/foundation/constants/enums.ts"
import { getPlanCost } from "../../app/foundation/utilities/prices.ts"
import { TEST_CARDS } from "../control/testCards.ts"
import { badRequest } from "../http/refusal.ts"
import type { Service } from "../service.ts"
import type { Card, Plan, Subscription } from "../store/commerce.ts"
import type { Account } from "../store/records.ts"
import type { Store } from "../store/store.ts"
import { openPayment, settlePayment } from "./payments.ts"
import { updateRoom } from "./rooms.ts"

/** A user's first subscription in a room starts with the free trial, if the plan has one. */
export const subscribe = (
  service: Service,
  { id: subscriberId }: Account,
  plan: Plan,
  card: Card,
): Subscription => {
  const { store } = service
  const { roomId, terms } = plan
  // Has to be worked out before the new subscription is stored, or `isTrialAllowed` would find
  // that one and refuse the trial.
  const isTrial = Boolean(terms.trialPeriodDays) && isTrialAllowed(store, roomId, subscriberId)
  const subscription: Subscription = {
    id: store.nextId(),
    roomId,
    subscriberId,
    planId: plan.id,
    state: isTrial ? SubscriptionPlanState.TRIALING : SubscriptionPlanState.ACTIVE,
    currentPeriodEnd: isTrial ? inDays(terms.trialPeriodDays ?? 0) : inMonths(plan.months),
    prolongationStopped: false,
    cardId: card.id,
    isEnded: false,
  }
  // A card with a delay isn't charged yet: the subscription is stored as INCOMPLETE, which gives
  // no access, and the timer makes the first charge through `endPeriod`.
  const { delay } = TEST_CARDS[card.last4] ?? {}
  if (!isTrial && delay) {
    subscription.state = SubscriptionPlanState.INCOMPLETE
    const complete = () => {
      // The state may have changed while the timer ran, so it is checked again to avoid a second
      // charge.
      if (subscription.state === SubscriptionPlanState.INCOMPLETE) endPeriod(service, subscription)
    }
    // `unref` lets the process exit without waiting for the timer.
    setTimeout(complete, delay).unref()
  } else if (!isTrial && !charge(service, subscription)) throw badRequest("Your card was declined.")
  // Reached only if the charge didn't fail, so a declined card leaves no subscription behind that
  // would count against a later trial.
  store.commerce.subscriptions.set(subscription.id, subscription)
  updateSubscribers(service, roomId)
  return subscription
}

/** Ends the paid time: a cancelled subscription expires, every other one is charged again. */
export const endPeriod = (service: Service, subscription: Subscription): void => {
  const room = service.store.rooms.get(subscription.roomId)
  // A room that no longer exists has no payment rule, so its subscriptions end here as well.
  if (subscription.prolongationStopped || room?.paymentRule !== PaymentRule.SUBSCRIPTION) {
    subscription.isEnded = true
    updateSubscribers(service, subscription.roomId)
  } else renew(service, subscription)
}

/** Starts the next period, or suspends the subscription until it has a card that can be charged. */
export const renew = (service: Service, subscription: Subscription): void => {
  // A chosen change of plan takes effect now. It is written to the subscription before `charge`
  // reads `planId`, so the new plan's price applies, and it stays even if the card fails.
  const planId = subscription.nextPlanId ?? subscription.planId
  Object.assign(subscription, { planId, nextPlanId: undefined })
  const isPaid = charge(service, subscription)
  subscription.state = isPaid ? SubscriptionPlanState.ACTIVE : SubscriptionPlanState.SUSPENDED
  // Without a payment the old end date stays. `endDuePeriods` skips suspended subscriptions, so a
  // failing card isn't tried again on each run.
  if (isPaid)
    subscription.currentPeriodEnd = inMonths(service.store.commerce.plans.get(planId)!.months)
  updateSubscribers(service, subscription.roomId)
}

export const endDuePeriods = (service: Service): void => {
  // Both sides come from `toISOString`, always in UTC and in the same format, so comparing the
  // strings compares the times.
  const now = new Date().toISOString()
  for (const one of service.store.commerce.subscriptions.values()) {
    const isWaiting = one.isEnded || one.state === SubscriptionPlanState.SUSPENDED
    if (!isWaiting && one.currentPeriodEnd <= now) endPeriod(service, one)
  }
}

/**
 * Ended subscriptions count too, so leaving and coming back doesn't give a second trial.
 */
export const isTrialAllowed = ({ commerce }: Store, roomId: number, subscriberId: number) =>
  ![...commerce.subscriptions.values()].some(
    (one) => one.roomId === roomId && one.subscriberId === subscriberId,
  )

/** Only people whose subscription is paid, or free for now, may read the posts. */
export const updateSubscribers = (service: Service, roomId: number): void => {
  const room = service.store.rooms.get(roomId)
  if (!room) return
  const subscribers = [...service.store.commerce.subscriptions.values()]
    .filter((one) => one.roomId === roomId && !one.isEnded && PAID.includes(one.state))
    .map(({ subscriberId }) => subscriberId)
  updateRoom(service, room, { subscribers })
}

const PAID: readonly SubscriptionPlanState[] = [
  SubscriptionPlanState.ACTIVE,
  SubscriptionPlanState.TRIALING,
]

/** Returns whether the card could be charged for the next period. */
const charge = (service: Service, { planId, cardId, subscriberId }: Subscription): boolean => {
  const { commerce, rooms } = service.store
  const [plan, card] = [commerce.plans.get(planId)!, commerce.cards.get(cardId)]
  // Returns before a payment is opened, so a failed charge leaves no payment record.
  if (!card || card.decline) return false
  const payment = openPayment(service.store, {
    type: PaymentType.Subscription,
    payerId: subscriberId,
    ownerId: rooms.get(plan.roomId)!.creatorId,
    roomId: plan.roomId,
    amount: getPlanCost(plan.terms, new Date()),
    currency: plan.terms.currency,
  })
  settlePayment(service, payment)
  return true
}

const inDays = (count: number): string => {
  const end = new Date()
  end.setDate(end.getDate() + count)
  return end.toISOString()
}

/**
 * Counts from the moment of the call, so somebody who pays after a suspension gets a full period.
 */
const inMonths = (count: number): string => {
  const end = new Date()
  end.setMonth(end.getMonth() + count)
  return end.toISOString()
}

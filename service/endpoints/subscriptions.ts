/*
 * Handles the plans that rooms offer and the subscriptions to them, both kept in maps of
 * `store.commerce`. Withdrawing a plan only marks it inactive, so subscriptions that refer to it
 * can still show it. Changing the card or plan of an existing subscription goes through
 * `changeCard`, which also tries to renew a suspended one. `toResponse` and `subscriptionFor` turn
 * the stored records into answers.
 */
import {
  Currency,
  PaymentProvider,
  PaymentRule,
  SubscriptionIntervalType,
  SubscriptionPlanState,
} from "../../app/foundation/constants/enums.ts"
import { findOwnRoom, findRoom } from "../actions/find.ts"
import { updateRoom } from "../actions/rooms.ts"
import { isTrialAllowed, renew, subscribe } from "../actions/subscriptions.ts"
import { asFields, asId, asNumber, asText } from "../http/fields.ts"
import { page } from "../http/page.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import type { Call, Endpoints } from "../http/router.ts"
import { configureRoom, seeEarnings } from "../permissions.ts"
import type { Service } from "../service.ts"
import type { Card, Plan, Subscription } from "../store/commerce.ts"
import type { Store } from "../store/store.ts"
import { findCard } from "./payments.ts"

/** Subscription plans of rooms, and their subscribers. */
export const subscriptions: Endpoints = {
  "GET /v2/subscriptions/stripe/products-prices": ({ service: { store }, account, query }) => {
    const room = findRoom(store, account, query.get("roomId"))
    return {
      isTrialAllowed: isTrialAllowed(store, room.id, account.id),
      prices: plansOf(store, room.id).map(toResponse),
    }
  },

  "POST /v1/subscriptions/stripe/products-prices": ({ service, account, body }) => {
    const { store } = service
    const [price, product] = [asFields(body.price), asFields(body.product)]
    const room = findRoom(store, account, product.roomId, configureRoom)
    const amount = asNumber(price.price) ?? 0
    // Written as a negated range so that NaN, which fails both comparisons, would be refused as
    // well. A missing price has become 0 and fails here too.
    if (!(amount >= 1 && amount <= 999)) throw badRequest("A price is from 1 to 999")
    if (!asText(product.name) || !asText(product.description))
      throw badRequest("Name and description are required")
    const [id, isYearly] = [store.nextId(), price.interval === SubscriptionIntervalType.YEAR]
    // `months` is the length of one period: a yearly interval with a count of 2 gives 24, and a
    // missing count means 1. The terms keep what the client sent, but the checked amount and the
    // ids come after the spreads and so replace any values of the same name.
    const plan: Plan = {
      id,
      roomId: room.id,
      isActive: true,
      months: (asNumber(price.intervalCount) ?? 1) * (isYearly ? 12 : 1),
      terms: {
        ...price,
        price: amount,
        currency: asText(price.currency) || Currency.USD,
        product: { ...product, id, roomId: room.id },
        coupon: price.coupon ? { ...asFields(price.coupon), id } : undefined,
      },
    }
    store.commerce.plans.set(id, plan)
    updateRoom(service, room, { hasActiveSubscriptionPlan: true })
    return toResponse(plan)
  },

  /** Deactivates a plan. Subscribers keep what they have paid for, but it isn't renewed. */
  "DELETE /v1/subscriptions/stripe/prices/:id": ({ service, account, params }) => {
    const plan = findPlan(service.store, params.id)
    // The room is taken from the stored plan and not from the request, so the permission is
    // checked for the room the plan belongs to.
    const room = findRoom(service.store, account, plan.roomId, configureRoom)
    plan.isActive = false
    // What counts is the plan due next. For a subscriber on plan 7 who has chosen plan 9, deleting
    // 9 stops the renewal and deleting 7 doesn't.
    for (const one of subscriptionsOf(service.store))
      if ((one.nextPlanId ?? one.planId) === plan.id) one.prolongationStopped = true
    // Counted after the plan was deactivated, so it turns false together with the room's last
    // active plan.
    const hasActiveSubscriptionPlan = plansOf(service.store, room.id).length > 0
    updateRoom(service, room, { hasActiveSubscriptionPlan })
  },

  "POST /v1/subscriptions/subscribe/:planId": (call) => {
    const { service, account, params, body } = call
    const plan = findPlan(service.store, params.planId)
    const room = findOwnRoom(service.store, account, plan.roomId)
    if (room.paymentRule !== PaymentRule.SUBSCRIPTION)
      throw badRequest("This room has no subscriptions")
    if (room.creatorId === account.id) throw badRequest("Nobody pays themselves")
    const card = findCard(call, body.paymentMethodId)
    const known = subscriptionsOf(service.store).find(
      (one) => one.roomId === room.id && one.subscriberId === account.id,
    )
    // The current period is already paid for, so another plan begins after it. This also makes it
    // safe to repeat a request whose answer got lost.
    if (known) {
      // With plan 7 running, a request for 9 stores 9 as the next plan, and a later one for 7
      // clears it again. Either way an earlier cancellation is taken back.
      const nextPlanId = plan.id === known.planId ? undefined : plan.id
      changeCard(service, known, card, { nextPlanId, prolongationStopped: false })
    }
    return subscriptionFor(service.store, known ?? subscribe(service, account, plan, card))
  },

  "POST /v1/subscriptions/:id/payment-method/:cardId": (call) =>
    changeCard(call.service, findOwn(call), findCard(call, call.params.cardId)),

  "POST /v1/subscriptions/:id/cancel": (call) => {
    // Leaves the state and the end of the period alone. It stops the renewal and drops a planned
    // switch.
    Object.assign(findOwn(call), { prolongationStopped: true, nextPlanId: undefined })
  },

  "GET /v1/subscriptions/active": ({ service: { store }, account, query }) => {
    // The list shows subscribers and the last digits of their cards, so finding the room isn't
    // enough: `seeEarnings` is required too.
    const room = findRoom(store, account, query.get("roomId"), seeEarnings)
    const ofRoom = subscriptionsOf(store).filter(({ roomId }) => roomId === room.id)
    return page(
      ofRoom.map((one) => subscriptionFor(store, one)),
      query,
    )
  },

  "GET /v1/subscriptions/my": ({ service: { store }, account, query }) => {
    const roomId = query.get("roomId")
    const own = subscriptionsOf(store).filter(
      (one) => one.subscriberId === account.id && (!roomId || one.roomId === asId(roomId)),
    )
    return page(
      own.map((one) => subscriptionFor(store, one)),
      query,
    )
  },
}

/**
 * The ids come last, so nothing inside the terms can replace them.
 */
const toResponse = ({ id, roomId, terms }: Plan) => ({ ...terms, id, roomId })

const plansOf = ({ commerce }: Store, roomId: number) =>
  [...commerce.plans.values()].filter((plan) => plan.roomId === roomId && plan.isActive)

/**
 * Leaves out ended subscriptions, so that they don't show up in the lists or keep somebody from
 * subscribing anew.
 */
const subscriptionsOf = ({ commerce }: Store) =>
  [...commerce.subscriptions.values()].filter(({ isEnded }) => !isEnded)

/** A suspended subscription continues as soon as it can be paid with another card. */
const changeCard = (
  service: Service,
  subscription: Subscription,
  card: Card,
  changes: Partial<Subscription> = {},
) => {
  // Must come before the assignment: a declined card then leaves the subscription as it was,
  // including the plan switch in `changes`.
  if (card.decline) throw badRequest(card.decline)
  Object.assign(subscription, changes, { cardId: card.id })
  // Runs last, so that `renew` gets the subscription with its new card and plan already set.
  if (subscription.state === SubscriptionPlanState.SUSPENDED) renew(service, subscription)
}

const findPlan = ({ commerce }: Store, id: unknown): Plan => {
  // An inactive plan counts as missing, so it can be neither subscribed to nor deactivated a
  // second time.
  const plan = commerce.plans.get(asId(id))
  if (!plan?.isActive) throw notFound("Plan")
  return plan
}

const findOwn = ({ service: { store }, account, params }: Call): Subscription => {
  const subscription = store.commerce.subscriptions.get(asId(params.id))
  // An unknown id fails this comparison too, so the answer doesn't reveal whether the id belongs
  // to somebody else.
  if (subscription?.subscriberId !== account.id) throw notFound("Subscription")
  return subscription
}

const subscriptionFor = ({ commerce }: Store, subscription: Subscription) => {
  const { id, roomId, subscriberId, planId, nextPlanId, state, cardId } = subscription
  const { currentPeriodEnd, prolongationStopped } = subscription
  // `plans` includes inactive ones, unlike `plansOf`, so a subscriber's current plan can be shown
  // after it was withdrawn. `last4` is undefined if the card is no longer in the map.
  return {
    id,
    roomId,
    subscriberId,
    currentPeriodEnd,
    prolongationStopped,
    subscriptionPlanId: planId,
    newSubscriptionPlanId: nextPlanId,
    state,
    last4: commerce.cards.get(cardId)?.last4,
    paymentProvider: PaymentProvider.Stripe,
    providerSubscriptionId: `sub_${id}`,
    plans: [...commerce.plans.values()].filter((plan) => plan.roomId === roomId).map(toResponse),
  }
}

import {
  Currency,
  PaymentProvider,
  PaymentRule,
  PaymentType,
  SubscriptionIntervalType,
  SubscriptionPlanState,
} from "../../app/foundation/constants/enums.ts"
import { findOwnRoom, findRoom } from "../actions/find.ts"
import { openPayment, settlePayment } from "../actions/payments.ts"
import { updateRoom } from "../actions/rooms.ts"
import { asFields, asId, asNumber, asText } from "../http/fields.ts"
import { page } from "../http/page.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import type { Call, Endpoints } from "../http/router.ts"
import { configureRoom, seeEarnings } from "../permissions.ts"
import type { Service } from "../service.ts"
import type { Plan, Subscription } from "../store/commerce.ts"
import type { Account } from "../store/records.ts"
import type { Store } from "../store/store.ts"
import { findCard } from "./payments.ts"

/** Subscription plans of rooms, and their subscribers. */
export const subscriptions: Endpoints = {
  "GET /v2/subscriptions/stripe/products-prices": ({ service: { store }, account, query }) => {
    const room = findRoom(store, account, query.get("roomId"))
    return {
      isTrialAllowed: !subscriptionsOf(store).some(
        ({ roomId, subscriberId }) => roomId === room.id && subscriberId === account.id,
      ),
      prices: plansOf(store, room.id).map(toResponse),
    }
  },

  "POST /v1/subscriptions/stripe/products-prices": ({ service, account, body }) => {
    const { store } = service
    const [price, product] = [asFields(body.price), asFields(body.product)]
    const room = findRoom(store, account, product.roomId, configureRoom)
    const amount = asNumber(price.price) ?? 0
    if (!(amount >= 1 && amount <= 999)) throw badRequest("A price is from 1 to 999")
    if (!asText(product.name) || !asText(product.description))
      throw badRequest("Name and description are required")
    const [id, isYearly] = [store.nextId(), price.interval === SubscriptionIntervalType.YEAR]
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
        ...(price.coupon ? { coupon: { ...asFields(price.coupon), id } } : {}),
      },
    }
    store.commerce.plans.set(id, plan)
    updateRoom(service, room, { hasActiveSubscriptionPlan: true })
    return toResponse(plan)
  },

  /** Deactivates a plan. Subscribers keep what they have paid for, but it isn't renewed. */
  "DELETE /v1/subscriptions/stripe/prices/:id": ({ service, account, params }) => {
    const plan = findPlan(service.store, params.id)
    const room = findRoom(service.store, account, plan.roomId, configureRoom)
    plan.isActive = false
    for (const one of subscriptionsOf(service.store))
      if (one.planId === plan.id) one.prolongationStopped = true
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
    if (card.isDeclined) throw badRequest("Your card was declined.")
    const known = runningSubscription(service.store, account, room.id)
    if (known) {
      if (known.planId === plan.id) throw badRequest("You have subscribed to this plan")
      Object.assign(known, { nextPlanId: plan.id, prolongationStopped: false, cardId: card.id })
      return subscriptionFor(service.store, known)
    }
    const subscription = subscribe(service, account, plan, card.id)
    updateRoom(service, room, { subscribers: [...new Set([...room.subscribers, account.id])] })
    return subscriptionFor(service.store, subscription)
  },

  "POST /v1/subscriptions/:id/payment-method/:cardId": (call) => {
    findOwn(call).cardId = findCard(call, call.params.cardId).id
  },

  "POST /v1/subscriptions/:id/cancel": (call) => {
    findOwn(call).prolongationStopped = true
  },

  "GET /v1/subscriptions/active": ({ service: { store }, account, query }) => {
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

const DAY = 86_400_000

/** A user's first subscription in a room starts with the free trial, if the plan has one. */
const subscribe = (service: Service, { id }: Account, plan: Plan, cardId: string): Subscription => {
  const { store } = service
  const { trialPeriodDays = 0, price, currency } = plan.terms
  const isTrial =
    trialPeriodDays > 0 &&
    !subscriptionsOf(store).some((one) => one.roomId === plan.roomId && one.subscriberId === id)
  const end = new Date()
  if (isTrial) end.setTime(end.getTime() + trialPeriodDays * DAY)
  else end.setMonth(end.getMonth() + plan.months)
  const subscription: Subscription = {
    id: store.nextId(),
    roomId: plan.roomId,
    subscriberId: id,
    planId: plan.id,
    state: isTrial ? SubscriptionPlanState.TRIALING : SubscriptionPlanState.ACTIVE,
    currentPeriodEnd: end.toISOString(),
    prolongationStopped: false,
    cardId,
  }
  store.commerce.subscriptions.set(subscription.id, subscription)
  if (isTrial) return subscription
  const payment = openPayment(store, {
    type: PaymentType.Subscription,
    payerId: id,
    ownerId: store.rooms.get(plan.roomId)!.creatorId,
    roomId: plan.roomId,
    amount: price,
    currency,
  })
  settlePayment(service, payment)
  return subscription
}

const toResponse = ({ id, roomId, terms }: Plan) => ({ ...terms, id, roomId })

const plansOf = ({ commerce }: Store, roomId: number) =>
  [...commerce.plans.values()].filter((plan) => plan.roomId === roomId && plan.isActive)

const subscriptionsOf = ({ commerce }: Store) => [...commerce.subscriptions.values()]

const runningSubscription = (store: Store, { id }: Account, roomId: number) =>
  subscriptionsOf(store).find(
    (one) =>
      one.roomId === roomId &&
      one.subscriberId === id &&
      one.currentPeriodEnd > new Date().toISOString(),
  )

const findPlan = ({ commerce }: Store, id: unknown): Plan => {
  const plan = commerce.plans.get(asId(id))
  if (!plan?.isActive) throw notFound("Plan")
  return plan
}

const findOwn = ({ service: { store }, account, params }: Call): Subscription => {
  const subscription = store.commerce.subscriptions.get(asId(params.id))
  if (subscription?.subscriberId !== account.id) throw notFound("Subscription")
  return subscription
}

const subscriptionFor = ({ commerce }: Store, subscription: Subscription) => {
  const { id, roomId, subscriberId, planId, nextPlanId, state, cardId } = subscription
  const { currentPeriodEnd, prolongationStopped } = subscription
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

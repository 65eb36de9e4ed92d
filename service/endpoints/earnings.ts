/*
 * Reports what was earned and who paid, calculated from the stored payments on every request, so
 * there are no totals to keep up to date. Each handler first settles whose payments may be seen,
 * by room permission, by authorship of a message or by the caller's own id. It then selects
 * payments with `paymentsOf` and sums them by type or lists the payers page by page. Nothing is
 * changed here.
 */
import { PaymentType } from "../../app/foundation/constants/enums.ts"
import { findOwnMessage, findRoom } from "../actions/find.ts"
import { paymentsOf, roundMoney, totalOf } from "../actions/payments.ts"
import { page } from "../http/page.ts"
import { notFound } from "../http/refusal.ts"
import type { Call, Endpoints, Handler } from "../http/router.ts"
import { demand, seeBuyers, seeDonors, seeEarnings, seeTips } from "../permissions.ts"
import type { Payment } from "../store/commerce.ts"

/** The shares of all earnings that go to the service and to the card provider. */
const SERVICE_SHARE = 0.12
const PROVIDER_SHARE = 0.03

/**
 * Makes a handler for one type of payment, so that tips, paid posts and products share the same
 * access rule and differ only in type and permission.
 */
const paidForMessage =
  (type: PaymentType, permission: typeof seeTips): Handler =>
  (call) => {
    const { service, account, params } = call
    const message = service.store.messages.get(params.uuid ?? "")
    if (!message) throw notFound("Message")
    const { uuid, roomId } = message
    // The author may look without a further check. Anybody else must be able to find the message
    // in its room and have the permission there.
    if (message.creatorId !== account.id)
      demand(permission, findOwnMessage(service.store, account, roomId, uuid))
    return donors(call, paymentsOf(service.store, { type, messageUuid: uuid }))
  }

/**
 * Earnings and who paid them, for the people who earned them and for administrators of their rooms.
 */
export const earnings: Endpoints = {
  "GET /v1/payments/my-amount": ({ service: { store }, account, query }) => {
    // The permission is checked while finding the room, before any amount is read.
    const room = findRoom(store, account, query.get("roomId"), seeEarnings)
    const earned = amountsOf(paymentsOf(store, { roomId: room.id }))
    // Fees are rounded first and the net amount is what remains, so the parts add up: 200 earned
    // gives 24 and 6 in fees and 170 net.
    const pelnoFee = roundMoney(earned.total * SERVICE_SHARE)
    const providerFee = roundMoney(earned.total * PROVIDER_SHARE)
    return {
      pelnoFee,
      providerFee,
      likesAmount: earned.tip,
      donateAmount: earned.donate,
      paidPostsAmount: earned.payPerPost,
      shopProductAmount: earned.Product,
      subscriptionAmount: earned.subscription,
      totalGrossAmount: earned.total,
      totalNetAmount: roundMoney(earned.total - pelnoFee - providerFee),
    }
  },

  "GET /v1/payments/statistic/total": ({ service: { store }, account }) => {
    // Covers all rooms, because it selects by the owner of the payments. The amounts are gross: no
    // fees are taken off.
    const earned = amountsOf(paymentsOf(store, { ownerId: account.id }))
    return {
      currentAccountBalance: earned.total,
      totalEarned: earned.total,
      productsAmount: earned.Product,
      paidPostsAmount: earned.payPerPost,
      tipsAmount: earned.tip,
      donationsAmount: earned.donate,
      referralsAmount: 0,
      subscriptionAmount: earned.subscription,
      appointmentsAmount: earned.appointmentInvite,
    }
  },

  "GET /v1/payments/statistic/rooms/:roomId": (call) => {
    const { service, account, params } = call
    const { id: roomId } = findRoom(service.store, account, params.roomId, seeDonors)
    return donors(call, paymentsOf(service.store, { type: PaymentType.Donate, roomId }))
  },

  /** Tips in one room or, without `roomId`, for all messages of the user. */
  "GET /v1/payments/statistic/messages/paid-likes": (call) => {
    const { store } = call.service
    const roomId = call.query.get("roomId")
    // The room id comes from the room that was found, not from the query, so a room's tips are
    // listed only after the permission check. Without a room, the caller's own id limits the list.
    const scope = roomId
      ? { roomId: findRoom(store, call.account, roomId, seeDonors).id }
      : { ownerId: call.account.id }
    return donors(call, paymentsOf(store, { type: PaymentType.PaidLike, ...scope }))
  },

  "GET /v1/payments/statistic/messages/:uuid": paidForMessage(PaymentType.PaidLike, seeTips),
  "GET /v1/payments/statistic/messages/:uuid/paid-post": paidForMessage(
    PaymentType.PayPerPost,
    seeBuyers,
  ),
  "GET /v1/payments/statistic/messages/:uuid/product-buy": paidForMessage(
    PaymentType.Product,
    seeBuyers,
  ),
}

/** One page of payments with their payers, newest first. */
const donors = ({ query }: Call, payments: Payment[]) =>
  page(
    payments
      .map(({ payerId, amount, currency, created }) => ({
        id: payerId,
        trxAmount: amount,
        currency,
        created,
      }))
      .reverse(),
    query,
    totalOf(payments),
  )

/**
 * Every payment type gets an entry, also when nothing of it was paid, so callers can read each
 * amount without checking that it exists. `total` is taken from all payments, not from the amounts
 * by type.
 */
const amountsOf = (payments: Payment[]) => {
  const types = Object.values(PaymentType)
  const amounts = types.map((one) => [one, totalOf(payments.filter(({ type }) => type === one))])
  return {
    ...(Object.fromEntries(amounts) as Record<PaymentType, number>),
    total: totalOf(payments),
  }
}

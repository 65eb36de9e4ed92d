/*
 * Keeps payments from opening to delivery and reports the totals to clients. A payment starts as
 * OPEN and is either given up or settled; settling marks it as paid, runs the delivery for its
 * type, tells the room the new statistic and sends receipts. Statistics are computed anew from the
 * paid payments each time, so there is no running total to keep in step. Clients that were offline
 * get the same statistics when they return.
 */
import { randomBytes } from "node:crypto"
import {
  AppointmentPaymentState,
  Currency,
  EventContentType,
  EventType,
  PaymentType,
  ProductState,
} from "../../app/foundation/constants/enums.ts"
import { countUnits } from "../../app/foundation/utilities/prices.ts"
import type { Service } from "../service.ts"
import type { Connection } from "../socket/connections.ts"
import type { Frame } from "../socket/frame.ts"
import type { Payment } from "../store/commerce.ts"
import type { Account, Message } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { messageFor } from "../store/wire.ts"
import { tellProduct } from "./products.ts"
import { sendOrder, sendReceipts } from "./receipts.ts"
import { audienceOf } from "./tell.ts"

/** Creates an open payment. The card provider settles it when the payer confirms. */
export const openPayment = (
  store: Store,
  fields: Omit<Payment, "id" | "created" | "state" | "clientSecret">,
): Payment => {
  const id = store.nextId()
  // `fields` come first, so the values set here win. The random part of `clientSecret` has 24 hex
  // digits; the id alone could be guessed by counting.
  const payment: Payment = {
    ...fields,
    id,
    created: now(),
    state: "OPEN",
    clientSecret: `pi_${id}_secret_${randomBytes(12).toString("hex")}`,
  }
  store.commerce.payments.set(id, payment)
  return payment
}

/** Completes a payment and delivers what was paid for. */
export const settlePayment = (service: Service, payment: Payment): void => {
  // Settling twice must not deliver twice: a second call would take the items out of stock again
  // and send more receipts.
  if (payment.state === "PAID") return
  // Set before the statistic is sent, because `paymentsOf` counts PAID payments only and would
  // leave this one out.
  payment.state = "PAID"
  payment.settled = now()
  DELIVERIES[payment.type]?.(service, payment)
  tellStatistic(service, payment)
  sendReceipts(service, payment)
}

/** Gives up the open payments for something that is gone: a sheet may still offer to pay for it. */
export const giveUpPayments = (
  { commerce }: Store,
  isMeant: (payment: Payment) => boolean,
): void => {
  // Only OPEN payments fail. One that is PROCESSING may still be charged, and a PAID one has to
  // stay in the totals.
  for (const payment of commerce.payments.values())
    if (payment.state === "OPEN" && isMeant(payment)) payment.state = "FAILED"
}

/** Completed payments that match the filter. */
export const paymentsOf = (
  { commerce }: Store,
  filter: Partial<Pick<Payment, "type" | "roomId" | "ownerId" | "payerId" | "messageUuid">>,
): Payment[] =>
  [...commerce.payments.values()].filter(
    (payment) =>
      payment.state === "PAID" &&
      Object.entries(filter).every(([key, value]) => payment[key as keyof Payment] === value),
  )

/** In US dollars, because people pay in different currencies. */
export const totalOf = (payments: readonly Pick<Payment, "amount" | "currency">[]): number =>
  roundMoney(
    payments.reduce((sum, { amount, currency }) => sum + amount * (IN_DOLLARS[currency] ?? 1), 0),
  )

/** The real rates change every day. */
const IN_DOLLARS: Record<string, number> = { [Currency.EUR]: 1.1 }

/**
 * Rounds to the smallest unit of the currency. With 100 units, 3.14159 becomes 314.159, then 314,
 * then 3.14.
 */
export const roundMoney = (amount: number, currency?: string): number =>
  Math.round(amount * countUnits(currency)) / countUnits(currency)

const unlockPost = ({ store, connections }: Service, { payerId, messageUuid = "" }: Payment) => {
  // Recorded before `messageFor` builds the message for the payer, and kept even if the message
  // can't be found.
  store.accounts.get(payerId)?.boughtPosts.add(messageUuid)
  const message = store.messages.get(messageUuid)
  if (!message) return
  connections.tell([payerId], (viewer) => ({
    event: EventType.MESSAGE_CHANGED,
    contentType: EventContentType.MESSAGE,
    data: messageFor(store, viewer, message),
  }))
}

const handOver = (service: Service, { orderId = 0, messageUuid }: Payment) => {
  const { orders, products } = service.store.commerce
  const order = orders.get(orderId)
  const product = order && products.get(order.productId)
  if (!product) return
  order.state = "PAID"
  // A quantity of null means no limit and stays null, so such a product is never sold out here.
  // With 5 left, an order of 2 leaves 3; an order of 5 leaves 0 and marks the product as SOLD.
  if (product.quantity !== null) product.quantity = Math.max(0, product.quantity - order.quantity)
  if (product.quantity === 0) product.state = ProductState.SOLD
  product.modified = now()
  tellProduct(service, product)
  sendOrder(service, order, product, messageUuid)
}

const markInvitePaid = ({ store, connections }: Service, { inviteId, payerId }: Payment) => {
  for (const appointment of store.commerce.appointments.values()) {
    const invite = appointment.invites.find(({ id }) => id === inviteId)
    // An invite is stored inside its appointment, so all appointments are searched for it.
    if (!invite) continue
    invite.paymentState = AppointmentPaymentState.PAID
    appointment.modified = now()
    connections.tell([appointment.ownerId, payerId], () => ({
      event: EventType.APPOINTMENT_RESPONSE_CHANGED,
      contentType: EventContentType.APPOINTMENT_PAYMENT,
      data: { appointmentInviteId: invite.id, appointmentId: appointment.id },
    }))
  }
}

/** Undefined if only the money changes hands. `subscriptions.ts` delivers subscriptions. */
const DELIVERIES: Record<PaymentType, ((service: Service, payment: Payment) => void) | undefined> =
  {
    [PaymentType.PayPerPost]: unlockPost,
    [PaymentType.Product]: handOver,
    [PaymentType.AppointmentInvite]: markInvitePaid,
    [PaymentType.PaidLike]: undefined,
    [PaymentType.Donate]: undefined,
    [PaymentType.RedEnvelope]: undefined,
    [PaymentType.Subscription]: undefined,
  }

/** Undefined if the payment isn't for a message. */
const STATISTICS: Record<PaymentType, EventContentType | undefined> = {
  [PaymentType.PaidLike]: EventContentType.PAID_LIKE_STATISTIC,
  [PaymentType.PayPerPost]: EventContentType.PAID_POST_STATISTIC,
  [PaymentType.Product]: EventContentType.BOUGHT_PRODUCT_STATISTIC,
  [PaymentType.Donate]: undefined,
  [PaymentType.RedEnvelope]: undefined,
  [PaymentType.Subscription]: undefined,
  [PaymentType.AppointmentInvite]: undefined,
}

const tellStatistic = ({ store, connections }: Service, payment: Payment) => {
  const room = store.rooms.get(payment.roomId)
  // Payments that aren't for a message, such as subscriptions, have no statistic to send.
  if (!room || !isForMessage(payment)) return
  connections.tell(audienceOf(room), (viewer) => statisticFor(store, viewer, payment))
}

/** Tells a client about payments for these messages while it was offline. */
export const tellMissedPayments = (
  { store, connections }: Service,
  connection: Connection,
  messages: readonly Message[],
  since: string,
): void => {
  const uuids = new Set(messages.map(({ uuid }) => uuid))
  // Times are compared as text. A payment that was never settled counts as "", which is not later
  // than anything, and one settled exactly at `since` is left out.
  const missed = [...store.commerce.payments.values()].filter(
    (payment) =>
      isForMessage(payment) &&
      uuids.has(payment.messageUuid ?? "") &&
      (payment.settled ?? "") > since,
  )
  // A later payment replaces an earlier one with the same key. Three paid likes for one message
  // give one frame, which is enough because the statistic covers all of them.
  const lastOfMessages = new Map(missed.map((payment) => [payment.messageUuid, payment]))
  for (const payment of lastOfMessages.values())
    connections.send(connection, statisticFor(store, connection.account, payment))
}

/**
 * Both callers of `statisticFor` check this first, which is why it may rely on an entry in
 * `STATISTICS`.
 */
const isForMessage = ({ type, messageUuid }: Payment) => Boolean(messageUuid && STATISTICS[type])

/** All payments for the message that was paid for, and the viewer's own ones. */
const statisticFor = (store: Store, viewer: Account, { type, messageUuid }: Payment): Frame => {
  // Payments of 10 EUR and 5 USD give a total of 16 dollars, at the rate of 1.1. `totalElements`
  // counts payments, not people, so someone who paid twice counts twice.
  const payments = paymentsOf(store, { type, messageUuid })
  const own = payments.filter(({ payerId }) => payerId === viewer.id)
  const statistic = {
    messageUuid,
    totalAmount: totalOf(payments),
    totalElements: payments.length,
    myUsdAmount: totalOf(own),
    // In the currency of the post, which can only be bought once.
    donatedAmount: own[0]?.amount ?? 0,
    isDonated: own.length > 0,
  }
  return { event: EventType.MESSAGE_CHANGED, contentType: STATISTICS[type]!, data: [statistic] }
}

/*
 * Opens payments for donations, tips, paid posts, shop orders and appointment invites, and manages
 * the cards and payout accounts around them. Each pay route has a reader that refuses what can't
 * be paid and works out the amount due; a shared wrapper then rounds it and either reuses an
 * unfinished payment or opens a new one. All state lives in `store.commerce`. A payout account has
 * to be created before it can be activated or disconnected, and a card has to be found for the
 * caller before it is saved or set up.
 */
import { randomBytes } from "node:crypto"
import {
  AppointmentPaymentState,
  AppointmentState,
  AppointmentStatus,
  Currency,
  MessageType,
  PaymentRule,
  PaymentType,
} from "../../app/foundation/constants/enums.ts"
import { findMessage, findOwnRoom } from "../actions/find.ts"
import { isGone } from "../actions/messages.ts"
import { reserve } from "../actions/orders.ts"
import { openPayment, roundMoney } from "../actions/payments.ts"
import { TEST_CARDS } from "../control/testCards.ts"
import { STORED_ORIGIN } from "../http/exchange.ts"
import { asId, asNumber, asText } from "../http/fields.ts"
import { badRequest, forbidden, notFound } from "../http/refusal.ts"
import type { Call, Endpoints, Handler } from "../http/router.ts"
import type { Payment } from "../store/commerce.ts"
import type { Store } from "../store/store.ts"
import { DELETED } from "./appointments.ts"

/**
 * Receiver, room, amount and currency are required. The optional rest, such as `messageUuid`,
 * `orderId` or `inviteId`, tells what is being paid for, and `findUnfinished` compares it too.
 */
type Due = Pick<Payment, "ownerId" | "roomId" | "amount" | "currency"> & Partial<Payment>

/** Builds an endpoint that calculates the amount due and opens a payment for the card provider. */
const payFor =
  (type: PaymentType, readDue: (call: Call) => Due): Handler =>
  (call) => {
    // The checks of the particular purchase throw in here, before a payment is opened.
    const due = readDue(call)
    if (due.ownerId === call.account.id) throw badRequest("Nobody pays themselves")
    // Written as a negated comparison so that NaN is refused as well; `amount <= 0` would let it
    // through.
    if (!(due.amount > 0)) throw badRequest("There is nothing to pay")
    const { store } = call.service
    // The amount is rounded before the search because `findUnfinished` compares it strictly: an
    // unrounded one would miss the earlier payment and open a second. Type, payer and amount come
    // after the spread, so the reader can't override them.
    const fields = { ...due, type, payerId: call.account.id, amount: roundMoney(due.amount) }
    const payment = findUnfinished(store, fields) ?? openPayment(store, fields)
    const { id, clientSecret, amount, currency } = payment
    return { id, clientSecret, amount, currency }
  }

/**
 * Finds the earlier payment for the same thing, so that two devices of the payer can't both pay for
 * it. Tips and donations are separate payments each time.
 */
const findUnfinished = ({ commerce }: Store, fields: Due & Pick<Payment, "type">) => {
  if (fields.type === PaymentType.PaidLike || fields.type === PaymentType.Donate) return undefined
  // Each given field must be equal, even an undefined one. If the price went from 5 to 6 in the
  // meantime, the old payment doesn't match and a new one is opened.
  const isSame = (payment: Payment) =>
    Object.entries(fields).every(([name, value]) => payment[name as keyof Payment] === value)
  // A failed payment is passed over, so trying again after giving up opens a new one.
  return [...commerce.payments.values()].find(
    (payment) => payment.state !== "PAID" && payment.state !== "FAILED" && isSame(payment),
  )
}

/** Donations and tips: the payer chooses the amount. */
const readGift = ({ body }: Call) => ({
  amount: asNumber(body.amount) ?? 0,
  currency: asText(body.currency) || Currency.USD,
})

/**
 * The readers also decide who gets the money: the author of the message for a tip, the owner of
 * the appointment for an invite, and the creator of the room in the other cases.
 */
export const payments: Endpoints = {
  "POST /v2/payments/stripe/donate": payFor(PaymentType.Donate, (call) => {
    const room = findOwnRoom(call.service.store, call.account, call.body.roomId)
    if (!room.donationsOn) throw forbidden("This room takes no donations")
    return { ...readGift(call), roomId: room.id, ownerId: room.creatorId }
  }),

  "POST /v2/payments/stripe/pay": payFor(PaymentType.PaidLike, (call) => {
    const { room, message } = readMessage(call)
    if (!room.paidLikesOn) throw forbidden("This room takes no tips")
    const { uuid: messageUuid, creatorId: ownerId } = message
    return { ...readGift(call), roomId: room.id, messageUuid, ownerId }
  }),

  "POST /v2/payments/stripe/pay/post": payFor(PaymentType.PayPerPost, (call) => {
    const { room, message } = readMessage(call)
    if (message.paymentRule !== PaymentRule.PAID) throw badRequest("This post is free")
    // Needed because `findUnfinished` skips paid payments: without this check a second payment
    // would be opened for the same post.
    if (call.account.boughtPosts.has(message.uuid)) throw badRequest("You have paid for this")
    const { uuid: messageUuid, viewCost, currency } = message
    const ownerId = room.creatorId
    // A paid post with a missing or zero cost is charged 0.01, since `payFor` refuses an amount of
    // 0.
    return { roomId: room.id, messageUuid, ownerId, currency, amount: viewCost || 0.01 }
  }),

  "POST /v2/payments/stripe/pay/product": payFor(
    PaymentType.Product,
    ({ service: { store }, account, body }) => {
      const order = store.commerce.orders.get(asId(body.orderId))
      const product = order && store.commerce.products.get(order.productId)
      // Another buyer's order gets the same answer as a missing one, so the reply doesn't reveal
      // that it exists. A found product implies a found order, which is why `order` can be read
      // here.
      if (!product || order.buyerId !== account.id) throw notFound("Order")
      const room = findOwnRoom(store, account, product.roomId)
      // Runs before the payment is opened, so if the reservation throws, no payment is left
      // behind.
      reserve(store, order)
      // Looks for the message that shows this product in the room. There may be none; the payment
      // is then opened without a `messageUuid`.
      const message = store
        .historyOf(room.id)
        .find(
          ({ type, content }) =>
            type === MessageType.SHOP_PRODUCT && asId(content.productId) === product.id,
        )
      return {
        roomId: room.id,
        ownerId: room.creatorId,
        orderId: order.id,
        messageUuid: message?.uuid,
        amount: order.amount,
        currency: order.currency,
      }
    },
  ),

  "POST /v2/payments/stripe/pay/appointment-invite": payFor(
    PaymentType.AppointmentInvite,
    ({ service: { store }, account, body }) => {
      const appointments = [...store.commerce.appointments.values()]
      // Invites are stored inside their appointments, so they are flattened to search by id, and
      // the appointment is then fetched through `appointmentId`.
      const invites = appointments.flatMap((one) => one.invites)
      const invite = invites.find(({ id }) => id === asId(body.appointmentInviteId))
      const appointment = invite && store.commerce.appointments.get(invite.appointmentId)
      if (!appointment || invite.invitedUserId !== account.id) throw notFound("Invite")
      if (appointment.state === AppointmentState.DELETED) throw badRequest(DELETED)
      // An invite can be paid only after the invited user has accepted it.
      if (invite.response !== AppointmentStatus.ACCEPTED) throw badRequest("Accept it first")
      if (invite.paymentState === AppointmentPaymentState.PAID)
        throw badRequest("You have paid for this")
      const { roomId, ownerId, currency, price = 0, isPatientFee } = appointment
      // The fees are added only when `isPatientFee` is set. With a price of 50 and fees of 2 and
      // 3, the amount is 55 if it is set and 50 otherwise. A total of 0 is refused later by
      // `payFor`.
      const fees = isPatientFee ? (appointment.appFee ?? 0) + (appointment.providerFee ?? 0) : 0
      return { roomId, ownerId, currency, inviteId: invite.id, amount: roundMoney(price + fees) }
    },
  ),

  /** Gives up a payment, unless it was paid after all. The reply tells which. */
  "POST /v1/payments/stripe/fail": ({ service: { store }, account, body }) => {
    const payment = store.commerce.payments.get(asId(body.paymentId))
    // Covers a missing payment too, because undefined never equals the account's id.
    if (payment?.payerId !== account.id) throw notFound("Payment")
    // Only an open payment changes. A paid one stays paid, and a repeated call finds it failed
    // already and changes nothing.
    if (payment.state === "OPEN") payment.state = "FAILED"
    return { state: payment.state }
  },

  "GET /v1/payments/my-cards": ({ service: { store }, account, query }) => ({
    cards: [...store.commerce.cards.values()]
      .filter(({ ownerId }) => ownerId === account.id)
      .map(({ id, last4, brand, setupIntent }) => ({
        id,
        last4,
        brand,
        ...(query.get("includeSetupIntents") === "true" && { setupIntent }),
      })),
  }),

  "POST /v2/payments/stripe/payment-method/attach": (call) => {
    const card = findCard(call, call.body.paymentMethodId)
    // Checked before the owner is set, so a refused card stays as it was. A card without an entry
    // in `TEST_CARDS` passes.
    if (TEST_CARDS[card.last4]?.isUnsaved)
      throw badRequest("Unsaved card. This card can't be used here.;payment method")
    // Setting the owner is what saves the card: from now on it is listed for this user, and
    // `findCard` hides it from the others.
    card.ownerId = call.account.id
  },

  "POST /v2/payments/stripe/customers": (call) => {
    // The card itself isn't used; the call is there to throw when it is missing or saved by
    // someone else.
    findCard(call, call.query.get("paymentMethodId"))
  },

  "POST /v2/payments/stripe/setup-intent": (call) => {
    const card = findCard(call, call.query.get("paymentMethodId"))
    const id = `seti_${randomBytes(12).toString("hex")}`
    // The secret starts with the id of its setup, followed by 24 random hexadecimal digits.
    const clientSecret = `${id}_secret_${randomBytes(12).toString("hex")}`
    // The setup holds the card object itself, not its id, so later changes to the card show here
    // as well.
    call.service.store.commerce.cardSetups.push({ id, card, clientSecret, state: "OPEN" })
    return { status: "requires_confirmation", clientSecret }
  },

  "GET /v1/stripe/accounts/active": ({ service: { store }, account }) => {
    const state = store.commerce.payoutStates.get(account.id)
    if (!state) throw notFound("Account")
    return state
  },

  "POST /v1/stripe/accounts/standard": ({ service: { store }, account }) => {
    const { payoutStates } = store.commerce
    // Asking again leaves an active account alone. In any other case, including after a
    // disconnection, it starts over as new.
    if (payoutStates.get(account.id) !== "ACTIVE") payoutStates.set(account.id, "NEW")
    return { providerAccountId: `acct_${account.id}` }
  },

  /**
   * A real provider would ask questions on this page first; here, opening it activates the account.
   */
  "GET /v1/stripe/accounts/account-links": ({ service: { store }, account }) => {
    if (!store.commerce.payoutStates.has(account.id)) throw notFound("Account")
    store.commerce.payoutStates.set(account.id, "ACTIVE")
    return { url: `${STORED_ORIGIN}/pages/payouts` }
  },

  "POST /v1/stripe/accounts/disconnect": ({ service: { store }, account }) => {
    if (!store.commerce.payoutStates.has(account.id)) throw notFound("Account")
    // An active plan in a room this user created blocks the disconnection. Plans of rooms that no
    // longer exist don't count.
    const isSelling = [...store.commerce.plans.values()].some(
      ({ isActive, roomId }) => isActive && store.rooms.get(roomId)?.creatorId === account.id,
    )
    if (isSelling) throw badRequest("Active subscriptions exists")
    // The entry is kept with this state rather than deleted, so the route for the active account
    // reports it instead of answering that there is none.
    store.commerce.payoutStates.set(account.id, "DISCONNECTED")
  },
}

/**
 * Looks the message up within the given room, so the room settings that callers check belong to
 * the message being paid for. A deleted message is refused here for tips and paid posts alike.
 */
const readMessage = ({ service: { store }, account, body }: Call) => {
  const room = findOwnRoom(store, account, body.roomId)
  const message = findMessage(store, room, body.messageUuid)
  if (isGone(message)) throw badRequest("This message has been deleted")
  return { room, message }
}

/** Finds a card, unless it was saved by another user. */
export const findCard = ({ service: { store }, account }: Call, id: unknown) => {
  const card = store.commerce.cards.get(asText(id))
  // A card without an owner hasn't been saved yet and is open to each user; this is how a new card
  // gets as far as being attached.
  if (!card || (card.ownerId !== undefined && card.ownerId !== account.id)) throw notFound("Card")
  return card
}

/*
 * Checks the rules that depend on the payment type: the fixed price, the key that blocks a second
 * payment, and the text after success. The cases build a partial purchase with one helper and add
 * just the records that their type reads. The price goes from getFixedPrice into describeSuccess,
 * so the last table covers both together.
 */
import { expect, test } from "vitest"
import type { Appointment, Room, User } from "@/data/protocol"
import { DEFAULT_DONATION_MESSAGE, PaymentType, RoomType } from "@/foundation"
import { describeSuccess, getAppointmentPrice, getFixedPrice, type Purchase } from "./purchase"
import { keyOf } from "./runningPayments"

/**
 * The donation message is taken out because it belongs to the room, while the other fields land on
 * the purchase itself. They are spread last, so a case that passes its own room replaces the whole
 * default room, name and type included.
 */
const purchase = (
  paymentType: Purchase["paymentType"],
  { donationMessage, ...fields }: Record<string, unknown> = {},
) =>
  ({
    paymentType,
    room: { name: "Lakes", type: RoomType.CHANNEL, donationMessage } as Room,
    creator: { visibleAs: "Ann" } as User,
    ...fields,
  }) as Purchase

/**
 * The cost already covers all items, so the expected price is 12.5 and not 2 × 12.5.
 */
const order = { quantity: 2, cost: 12.5, orderId: "1", currency: "JPY" }
const fees = { price: 100, appFee: 5, providerFee: 3.5, currency: "EUR" }
const appointment = { ...fees, isPatientFee: true } as Appointment

test("fees are only added to the price of an appointment if the patient pays them", () => {
  // 100 + 5 + 3.5 = 108.5.
  expect(getAppointmentPrice(appointment)).toBe(108.5)
  expect(getAppointmentPrice({ ...fees, isPatientFee: false } as Appointment)).toBe(100)
})

// A view cost of 0 becomes 0.01, the lowest amount that getFixedPrice returns, and a record
// without a currency is priced in USD. The amounts are strings with a decimal point, not formatted
// for display.
test.each([
  [purchase(PaymentType.PayPerPost, { message: { viewCost: 0 } }), "0.01", "USD"],
  [purchase(PaymentType.PayPerPost, { message: { viewCost: 4.5, currency: "EUR" } }), "4.5", "EUR"],
  [purchase(PaymentType.Product, { order }), "12.5", "JPY"],
  [purchase(PaymentType.AppointmentInvite, { appointment }), "108.5", "EUR"],
  [purchase(PaymentType.Subscription, { productPrice: { price: 6 } }), "6", "USD"],
])("the price of %o", (bought, amount, currency) => {
  expect(getFixedPrice(bought)).toMatchObject({ amount, currency })
})

/**
 * The key of a product uses this id, not the id of the message or the order.
 */
const offer = (productId: string) => ({ content: { productId } })
test.each([
  [PaymentType.PaidLike, { message: { id: "1" } }, { message: { id: "2" } }],
  [PaymentType.PayPerPost, { message: { id: "1" } }, { message: { id: "2" } }],
  [PaymentType.Product, { message: offer("1") }, { message: offer("2") }],
  [PaymentType.AppointmentInvite, { invite: { id: "1" } }, { invite: { id: "2" } }],
  [PaymentType.Donate, {}, { room: { id: "2" } }],
])(
  "a running %s prevents only another one of the same user for the same thing",
  (type, first, second) => {
    const key = keyOf(purchase(type, { ...first, order }))
    // Another order for the same product must give the same key, or the user could pay twice by
    // confirming a new order during the payment.
    expect(keyOf(purchase(type, { ...first, order: { ...order, orderId: "2" } }))).toBe(key)
    // The first one differs in its subject, or in the room for a donation, which has no subject.
    // The second one differs only in the payer.
    for (const other of [second, { ...first, payerId: "2" }])
      expect(keyOf(purchase(type, { ...other, order }))).not.toBe(key)
  },
)

const THANKS = "Pat yourself on the back! You just supported an independent creator Ann. Your "
const own = { donationMessage: "Cheers" }
// The creator's own message follows a donation but not a paid like, even though both cases have
// one. The default message is shown as its translated text. In the subscription case neither the
// plan nor the subscription has an id, so they count as the same plan and the text says it is
// renewed. Its period runs until February 20, so nothing is due today. An order without a currency
// is shown in dollars.
test.each([
  [PaymentType.PaidLike, own, `${THANKS}Paid Like was successfully sent.`],
  [
    PaymentType.PayPerPost,
    {},
    "Thanks! You just supported an independent creator Ann. The post is now unlocked.",
  ],
  [PaymentType.Donate, own, `${THANKS}Donate was successfully sent.\nCheers`],
  [
    PaymentType.Donate,
    { donationMessage: DEFAULT_DONATION_MESSAGE },
    `${THANKS}Donate was successfully sent.\nThank you for donating to my channel!`,
  ],
  [
    PaymentType.Subscription,
    { productPrice: { price: 6 }, subscription: { currentPeriodEnd: new Date(2027, 1, 20) } },
    "Your subscription to Lakes will be renewed again.\nNothing to pay today. Next payment: $6.00 on 02/20/2027.",
  ],
  [
    PaymentType.AppointmentInvite,
    { appointment },
    "Thanks! Your payment for Appointment of €108.50 was successfully sent.",
  ],
  [
    PaymentType.Product,
    { order: { ...order, currency: undefined } },
    "Thanks! Your payment of $12.50 was processed. Ann will be in touch soon!",
  ],
])("a paid %s is confirmed", (type, fields, text) => {
  const paid = purchase(type, fields)
  // For gifts getFixedPrice returns its fallback of 0.01 USD, which does no harm here because
  // their texts don't mention an amount.
  expect(describeSuccess(paid, getFixedPrice(paid))).toBe(text)
})

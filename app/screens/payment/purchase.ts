import type {
  Appointment,
  AppointmentInvite,
  Message,
  Product,
  ProductPrice,
  Room,
  RoomSubscription,
  User,
} from "@/data/protocol"
import { addAmounts, Currency, currencyFormat, getDonationMessage, PaymentType } from "@/foundation"
import { getServiceTime } from "@/platform/http"
import { CONSISTENT_PAYMENT_TYPE, type PaidType } from "./paymentTypes"
import {
  describePlanCharges,
  getFirstCharge,
  getPlanCharges,
  type PlanCharges,
} from "./planCharges"
import { texts } from "./texts"
import type { PaymentOrder } from "./types"

/** What the user pays for. Which records there are depends on the type. */
export type Purchase = {
  paymentType: PaidType
  payerId?: string
  room: Room
  /** The user who gets the money. For posts and products, this is the creator of the room. */
  receiver?: User
  /** The user who wrote the post, offers the product or runs the room. */
  creator?: User
  message?: Message
  product?: Product
  order?: PaymentOrder
  invite?: AppointmentInvite
  appointment?: Appointment
  productPrice?: ProductPrice
  /** The viewer's subscription until now. */
  subscription?: RoomSubscription
  isTrialAllowed?: boolean
  isUpdatePaymentMethod?: boolean
}

/** The fees are added only if the patient pays them. */
export const getAppointmentPrice = (appointment?: Appointment): number => {
  const { price, appFee, providerFee, isPatientFee } = appointment ?? {}
  return addAmounts(price ?? 0, ...(isPatientFee ? [appFee ?? 0, providerFee ?? 0] : []))
}

/** What the user agrees to pay. */
export type Price = {
  /** With a decimal point, for example "2.50". */
  amount: string
  currency: Currency
  /** Only subscriptions have them. */
  charges?: PlanCharges
}

/**
 * The price at this moment, if the user can't choose the amount. The seller can change it at any time,
 * so keep the one that the user has seen.
 */
export const getFixedPrice = (purchase: Purchase): Price => {
  const { cost, currency, charges } = FIXED_PRICES[purchase.paymentType]?.(purchase) ?? {}
  return { amount: String(cost || 0.01), currency: (currency ?? Currency.USD) as Currency, charges }
}

/** Ignores the days of the payments, because they change at midnight. */
export const isSamePrice = (first: Price, second: Price): boolean =>
  listAmounts(first) === listAmounts(second)

const listAmounts = ({ amount, currency, charges }: Price): string =>
  [amount, charges?.now ?? 0, charges?.next.amount ?? 0]
    .map((one) => `${currencyFormat(one, currency)} ${currency}`)
    .join()

const describePrice = ({ amount, currency, charges }: Price): string =>
  charges ? describePlanCharges(charges, currency) : currencyFormat(amount, currency)

/** Whether the user chooses the amount. */
export const isGift = (type: PaidType): boolean => !FIXED_PRICES[type]

type FixedPrice = { cost?: number | null; currency?: string | null; charges?: PlanCharges }

/** Undefined if the user chooses the amount. */
const FIXED_PRICES: Record<PaidType, ((purchase: Purchase) => FixedPrice) | undefined> = {
  [PaymentType.Donate]: undefined,
  [PaymentType.PaidLike]: undefined,
  [PaymentType.PayPerPost]: ({ message }) => ({
    cost: message?.viewCost,
    currency: message?.currency,
  }),
  [PaymentType.Product]: ({ order, product }) => ({
    cost: order?.cost,
    currency: (order ?? product)?.currency,
  }),
  [PaymentType.AppointmentInvite]: ({ appointment }) => ({
    cost: getAppointmentPrice(appointment),
    currency: appointment?.currency,
  }),
  [PaymentType.Subscription]: ({ productPrice: plan, ...terms }) => {
    const charges = plan && getPlanCharges({ ...terms, plan }, getServiceTime())
    return { cost: charges && getFirstCharge(charges), currency: plan?.currency, charges }
  },
}

/** Tells the user that the payment was made. */
export const describeSuccess = (purchase: Purchase, price: Price): string =>
  SUCCESSES[purchase.paymentType](purchase, price)

const SUCCESSES: Record<PaidType, (purchase: Purchase, price: Price) => string> = {
  [PaymentType.PaidLike]: (purchase) => describeGift(purchase),
  [PaymentType.Donate]: (purchase) => addThanks(describeGift(purchase), purchase.room),
  [PaymentType.PayPerPost]: (purchase) =>
    addThanks(texts.successPost({ userName: nameCreator(purchase) }), purchase.room),
  [PaymentType.Product]: (purchase, { amount, currency }) =>
    texts.successProduct({
      amount: currencyFormat(amount, currency),
      seller: nameCreator(purchase),
    }),
  [PaymentType.AppointmentInvite]: (_, { amount, currency }) =>
    texts.successAppointment({ amount: currencyFormat(amount, currency) }),
  [PaymentType.Subscription]: (purchase, price) =>
    `${describeChange(purchase)}\n${describePrice(price)}`,
}

const nameCreator = ({ creator }: Purchase): string => creator?.visibleAs ?? ""

const describeGift = (purchase: Purchase): string => {
  const type = CONSISTENT_PAYMENT_TYPE[purchase.paymentType]()
  return texts.success({ userName: nameCreator(purchase), type })
}

/** The creator of a room can write a text for the people who give money. */
const addThanks = (success: string, room: Room): string =>
  room.donationMessage ? `${success}\n${getDonationMessage(room)}` : success

const describeChange = (purchase: Purchase): string => {
  const { room, productPrice, subscription, isUpdatePaymentMethod } = purchase
  const roomName = room.name ?? ""
  if (isUpdatePaymentMethod) return texts.changingPaymentInformation({ roomName })
  if (!subscription) return texts.subscribed({ roomName })
  const isSamePlan = subscription.subscriptionPlanId === productPrice?.id
  return isSamePlan ? texts.successResumed({ roomName }) : texts.subscriptionChanged()
}

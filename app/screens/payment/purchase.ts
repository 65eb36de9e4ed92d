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
import { CONSISTENT_PAYMENT_TYPE, type PaidType } from "./paymentTypes"
import { describePlanCharges, getFirstCharge, type PlanCharges } from "./planCharges"
import { texts } from "./texts"
import type { PaymentOrder } from "./types"

/** What the user pays for. Which records there are depends on the type. */
export type Purchase = {
  paymentType: PaidType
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
  /** What the plan costs. */
  charges?: PlanCharges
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

/** The amount that the user can't choose, as text. */
export const getFixedPrice = (purchase: Purchase): { amount: string; currency: Currency } => {
  const { cost, currency } = FIXED_PRICES[purchase.paymentType]?.(purchase) ?? {}
  return { amount: String(cost || 0.01), currency: (currency ?? Currency.USD) as Currency }
}

/** Whether the user chooses the amount. */
export const isGift = (type: PaidType): boolean => !FIXED_PRICES[type]

type Price = { cost?: number | null; currency?: string | null }

/** Undefined if the user chooses the amount. */
const FIXED_PRICES: Record<PaidType, ((purchase: Purchase) => Price) | undefined> = {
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
  [PaymentType.Subscription]: ({ charges, productPrice }) => ({
    cost: charges && getFirstCharge(charges),
    currency: productPrice?.currency,
  }),
}

/** Tells the user that the payment was made. */
export const describeSuccess = (purchase: Purchase): string =>
  SUCCESSES[purchase.paymentType](purchase, purchase.creator?.visibleAs ?? "")

const SUCCESSES: Record<PaidType, (purchase: Purchase, userName: string) => string> = {
  [PaymentType.PaidLike]: ({ paymentType }, userName) =>
    texts.success({ userName, type: CONSISTENT_PAYMENT_TYPE[paymentType]() }),
  [PaymentType.Donate]: ({ paymentType, room }, userName) =>
    addThanks(texts.success({ userName, type: CONSISTENT_PAYMENT_TYPE[paymentType]() }), room),
  [PaymentType.PayPerPost]: ({ room }, userName) =>
    addThanks(texts.successPost({ userName }), room),
  [PaymentType.Product]: ({ order }, seller) => {
    const amount = currencyFormat(order?.cost ?? 0, order?.currency ?? "USD")
    return texts.successProduct({ amount, seller })
  },
  [PaymentType.AppointmentInvite]: ({ appointment }) => {
    const price = getAppointmentPrice(appointment)
    const amount = currencyFormat(price, appointment?.currency ?? "USD")
    return texts.successAppointment({ amount })
  },
  [PaymentType.Subscription]: (purchase) => describeSubscribing(purchase),
}

/** The creator of a room can write a text for the people who give money. */
const addThanks = (success: string, room: Room): string =>
  room.donationMessage ? `${success}\n${getDonationMessage(room)}` : success

const describeSubscribing = (purchase: Purchase): string => {
  const { productPrice, charges } = purchase
  const success = describeChange(purchase)
  return charges ? `${success}\n${describePlanCharges(charges, productPrice?.currency)}` : success
}

const describeChange = (purchase: Purchase): string => {
  const { room, productPrice, subscription, isUpdatePaymentMethod } = purchase
  const roomName = room.name ?? ""
  if (isUpdatePaymentMethod) return texts.changingPaymentInformation({ roomName })
  if (!subscription) return texts.subscribed({ roomName })
  const isSamePlan = subscription.subscriptionPlanId === productPrice?.id
  return isSamePlan ? texts.successResumed({ roomName }) : texts.subscriptionChanged()
}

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
  const { paymentType, message, product, order, appointment, productPrice, charges } = purchase
  const isPost = paymentType === PaymentType.PayPerPost
  const cost = isPost
    ? message?.viewCost
    : order?.cost || getAppointmentPrice(appointment) || (charges && getFirstCharge(charges))
  const currency = isPost
    ? message?.currency
    : (order ?? appointment ?? productPrice ?? product)?.currency
  return { amount: String(cost || 0.01), currency: (currency ?? Currency.USD) as Currency }
}

/** Tells the user that the payment was made. */
export const describeSuccess = (purchase: Purchase): string => {
  const { paymentType, room, creator, order, appointment } = purchase
  const userName = creator?.visibleAs ?? ""
  switch (paymentType) {
    case PaymentType.Subscription:
      return describeSubscribing(purchase)
    case PaymentType.AppointmentInvite: {
      const price = getAppointmentPrice(appointment)
      return texts.successAppointment({
        amount: currencyFormat(price, appointment?.currency ?? "USD"),
      })
    }
    case PaymentType.Product: {
      const amount = currencyFormat(order?.cost ?? 0, order?.currency ?? "USD")
      return texts.successProduct({ amount, seller: userName })
    }
    default: {
      const type = CONSISTENT_PAYMENT_TYPE[paymentType]()
      const isPost = paymentType === PaymentType.PayPerPost
      const success = isPost ? texts.successPost({ userName }) : texts.success({ userName, type })
      const isThanked = paymentType !== PaymentType.PaidLike && room.donationMessage
      return isThanked ? `${success}\n${getDonationMessage(room)}` : success
    }
  }
}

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

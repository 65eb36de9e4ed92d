import type {
  Appointment,
  AppointmentInvite,
  Message,
  Product,
  ProductPrice,
  Room,
  User,
} from "@/data/protocol"
import { addAmounts, Currency, currencyFormat, getDonationMessage, PaymentType } from "@/foundation"
import { messages } from "./messages"
import { CONSISTENT_PAYMENT_TYPE, type PaidType } from "./paymentTypes"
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
  /** The price of the plan with its discount. */
  productPriceCost: number
  /** The subscription whose card is changed. */
  subscriptionId?: string
  isUpdatePaymentMethod?: boolean
}

/** The fees are added only if the patient pays them. */
export const getAppointmentPrice = (appointment?: Appointment): number => {
  const { price, appFee, providerFee, isPatientFee } = appointment ?? {}
  return addAmounts(price ?? 0, ...(isPatientFee ? [appFee ?? 0, providerFee ?? 0] : []))
}

/** The amount that the user can't choose, as text. */
export const getFixedPrice = (purchase: Purchase): { amount: string; currency: Currency } => {
  const { paymentType, message, product, order, appointment, productPrice } = purchase
  const isPost = paymentType === PaymentType.PayPerPost
  const cost = isPost
    ? message?.viewCost
    : order?.cost || getAppointmentPrice(appointment) || purchase.productPriceCost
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
      return messages.successSubscription({ roomName: room.name ?? "" })
    case PaymentType.AppointmentInvite: {
      const price = getAppointmentPrice(appointment)
      return messages.successAppointment({
        amount: currencyFormat(price, appointment?.currency ?? "USD"),
      })
    }
    case PaymentType.Product: {
      const amount = currencyFormat(order?.cost ?? 0, order?.currency ?? "USD")
      return messages.successProduct({ amount, seller: userName })
    }
    default: {
      const type = CONSISTENT_PAYMENT_TYPE[paymentType]()
      const success = messages.success({ userName, type })
      const isThanked = paymentType !== PaymentType.PaidLike && room.donationMessage
      return isThanked ? `${success}\n${getDonationMessage(room)}` : success
    }
  }
}

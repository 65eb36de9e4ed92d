import type { AppointmentInvite, Message, ProductPrice, RoomSubscription } from "@/data/protocol"
import type { PaymentType } from "@/foundation"

export type PaymentProps = {
  paymentType: PaymentType
  isVisible: boolean
  /** If absent, the room of the appointment that `invite` belongs to. */
  roomId?: string
  /** The message to tip, the paid post or the product's message. */
  message?: Message
  /** The confirmed order of a product. */
  order?: PaymentOrder
  invite?: AppointmentInvite
  /** The subscription plan to pay for. */
  productPrice?: ProductPrice
  /** The subscription whose card is changed. */
  subscriptionId?: string
  /** Changes the card of a subscription instead of subscribing. */
  isUpdatePaymentMethod?: boolean
  /** Called after the sheet has closed. */
  onHide: () => void
  /** Called once for each completed payment, before `onHide`. */
  onSuccess: (result: PaymentResult) => void
}

export type PaymentOrder = {
  quantity: number
  /** The price of all items with shipping, in `currency`. */
  cost: number
  orderId: string
  currency?: string
}

export type PaymentResult = {
  /** The new subscription. Absent for other payments. */
  data?: RoomSubscription
  /** Tells the user about the success. */
  message: string
}

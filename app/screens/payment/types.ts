import type { AppointmentInvite, Message, ProductPrice, RoomSubscription } from "@/data/protocol"
import type { PaymentType } from "@/foundation"
import type { PaymentParams } from "@/platform/payments"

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
  /** The viewer's subscription to the room until now. */
  subscription?: RoomSubscription
  /** The viewer hasn't had a free trial in this room yet. */
  isTrialAllowed?: boolean
  /** Changes the card of a subscription instead of subscribing. */
  isUpdatePaymentMethod?: boolean
  /** Called after the sheet has closed. */
  onHide: () => void
  /**
   * Called once for each completed payment, before `onHide`. The user is told about the payment
   * without it.
   */
  onSuccess?: (result: PaymentResult) => void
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
  data?: Pick<RoomSubscription, "state">
}

/** The form for a new card. */
export type CardProps = {
  isOpen: boolean
  paymentType: PaymentType
  /** The title of the button. */
  payTitle: string
  /** Returns to the list of payment methods. */
  onBack: () => void
  /** A payment is running. */
  isBusy: boolean
  /** Pays with the card, unless a payment is running. Tells the user whether it worked. */
  onPaymentProcess: (request: {
    paymentParams: PaymentParams
    /** Keeps the card for later payments. */
    savePaymentMethod: boolean
  }) => void
}

export type GooglePayProps = {
  isOpen: boolean
  /** A payment is running. */
  isBusy: boolean
  /** Pays with the wallet, unless a payment is running. Tells the user whether it worked. */
  onPressPaymentMethod: () => void
  /** Returns to the list of payment methods. */
  onBack: () => void
}

export type ApplePayProps = GooglePayProps & { type?: "buy" | "inStore" }

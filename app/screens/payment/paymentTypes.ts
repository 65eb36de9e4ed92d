import { common, PaymentType } from "@/foundation"
import { texts } from "./texts"
import type { ApplePayProps } from "./types"

/** What the sheet can be opened for. Red envelopes are paid elsewhere. */
export type PaidType = Exclude<PaymentType, typeof PaymentType.RedEnvelope>

/** The names of the payments in texts about them. */
export const CONSISTENT_PAYMENT_TYPE: Record<PaidType, () => string> = {
  [PaymentType.Donate]: common.donate,
  [PaymentType.Product]: common.product,
  [PaymentType.PaidLike]: common.paidLike,
  [PaymentType.PayPerPost]: common.paidPost,
  [PaymentType.Subscription]: texts.subscription,
  [PaymentType.AppointmentInvite]: common.appointmentInvite,
}

/** What the phone's wallet shows about the payment. */
export const WALLET_LABELS: Record<PaidType, (values: { name: string }) => string> = {
  [PaymentType.Donate]: texts.formHeaderDonation,
  [PaymentType.Product]: texts.formHeaderProduct,
  [PaymentType.PaidLike]: texts.formHeaderTip,
  [PaymentType.PayPerPost]: texts.formHeaderPayPerPost,
  [PaymentType.Subscription]: texts.formHeaderSubscriptionPost,
  [PaymentType.AppointmentInvite]: texts.formHeaderAppointmentInvite,
}

export const APPLE_PAY_BUTTONS: Record<PaidType, ApplePayProps["type"]> = {
  [PaymentType.Donate]: "inStore",
  [PaymentType.Product]: "buy",
  [PaymentType.PaidLike]: "inStore",
  [PaymentType.PayPerPost]: "buy",
  [PaymentType.Subscription]: "inStore",
  [PaymentType.AppointmentInvite]: "inStore",
}

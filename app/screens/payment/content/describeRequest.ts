import type { HttpClient } from "@/data/protocol"
import { PaymentType } from "@/foundation"
import type { Purchase } from "../purchase"

type Request = Omit<
  Parameters<HttpClient["getStripeClientSecret"]>[0],
  "paymentMethodId" | "paymentMethod" | "paymentProvider"
>

/** The fields with which the service opens the payment. It sets the price itself, except for gifts. */
export const describeRequest = (
  { paymentType: type, room, message, order, invite }: Purchase,
  amount: number,
  currency: string,
): Request => {
  const place = { roomId: room.id, topicId: message?.topicId ?? undefined }
  switch (type) {
    case PaymentType.PaidLike:
      return { type, ...place, currency, amount, messageUuid: uuidOf(message) }
    case PaymentType.PayPerPost:
      return { type, ...place, messageUuid: uuidOf(message) }
    case PaymentType.Donate:
      return { type, ...place, currency, amount }
    case PaymentType.Product:
      return { type, currency, orderId: order?.orderId }
    case PaymentType.AppointmentInvite:
      return { type, currency, appointmentInviteId: invite?.id }
    default:
      throw new Error("Payment::Content: paymentType is required")
  }
}

const uuidOf = (message: Purchase["message"]): string => {
  if (message?.uuid) return message.uuid
  throw new Error("Payment::Content: message.uuid is required for PaymentType.PaidLike")
}

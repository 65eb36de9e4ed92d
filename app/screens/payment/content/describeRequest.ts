/*
 * Builds the part of the request for a client secret that depends on the payment type; `usePaying`
 * adds the card and the provider. `describeRequest` finds the builder in `FIELDS`, and the
 * builders share `placeOf` and `uuidOf`. A subscription or a missing message uuid throws before
 * the request is sent.
 */
import type { HttpClient } from "@/data/protocol"
import { PaymentType } from "@/foundation"
import type { Purchase } from "../purchase"

type Request = Omit<
  Parameters<HttpClient["getStripeClientSecret"]>[0],
  "paymentMethodId" | "paymentMethod" | "paymentProvider"
>

/** The fields with which the service opens the payment. It sets the price itself, except for gifts. */
export const describeRequest = (purchase: Purchase, amount: number, currency: string): Request => {
  const { paymentType: type } = purchase
  // The service charges for subscriptions itself.
  if (type === PaymentType.Subscription)
    throw new Error("Payment::Content: paymentType is required")
  // The check above also narrows `type`, so `FIELDS` needs no entry for subscriptions.
  return { type, ...FIELDS[type](purchase, { amount, currency }) }
}

type Price = { amount: number; currency: string }

const FIELDS: Record<Request["type"], (purchase: Purchase, price: Price) => Omit<Request, "type">> =
  {
    [PaymentType.PaidLike]: ({ room, message }, price) => ({
      ...placeOf(room, message),
      ...price,
      messageUuid: uuidOf(message),
    }),
    [PaymentType.PayPerPost]: ({ room, message }) => ({
      ...placeOf(room, message),
      messageUuid: uuidOf(message),
    }),
    [PaymentType.Donate]: ({ room, message }, price) => ({ ...placeOf(room, message), ...price }),
    // The amount is left out on purpose of the type: the order identifies what is paid, and only
    // the currency is passed on.
    [PaymentType.Product]: ({ order }, { currency }) => ({ currency, orderId: order?.orderId }),
    [PaymentType.AppointmentInvite]: ({ invite }, { currency }) => ({
      currency,
      appointmentInviteId: invite?.id,
    }),
  }

const placeOf = (room: Purchase["room"], message: Purchase["message"]) => ({
  roomId: room.id,
  topicId: message?.topicId ?? undefined,
})

/**
 * An empty uuid counts as missing.
 */
const uuidOf = (message: Purchase["message"]): string => {
  if (message?.uuid) return message.uuid
  throw new Error("Payment::Content: message.uuid is required for PaymentType.PaidLike")
}

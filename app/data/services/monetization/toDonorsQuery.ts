import type { HttpClient } from "@/data/protocol"
import { PaymentType } from "@/foundation"

export type DonorsRequest = {
  type: ListedType
  /**
   * The id of the room for donations, or else of the message. Without it: the tips for all
   * messages.
   */
  id?: string
  page?: number
  size?: number
  roomId?: string
}

type DonorsQuery = Parameters<HttpClient["getDonors"]>[0]

/** Returns the query for the list of users who paid. */
export const toDonorsQuery = ({ type, ...query }: DonorsRequest): DonorsQuery => {
  if (!type) throw new Error("Api::getDonors - type is require field")
  const path = PATHS[type]
  const isForAllMessages = type === PaymentType.PaidLike && !query.id
  return { ...query, ...path, ...(isForAllMessages && { paymentTypeUrl: "paid-likes" }) }
}

/** The service has no list of the people who paid for the other types. */
type ListedType = Exclude<
  PaymentType,
  | typeof PaymentType.RedEnvelope
  | typeof PaymentType.Subscription
  | typeof PaymentType.AppointmentInvite
>

const PATHS = {
  [PaymentType.Donate]: { type: "rooms" },
  [PaymentType.PaidLike]: { type: "messages" },
  [PaymentType.Product]: { type: "messages", paymentTypeUrl: "/product-buy" },
  [PaymentType.PayPerPost]: { type: "messages", paymentTypeUrl: "/paid-post" },
} as const satisfies Record<ListedType, Partial<DonorsQuery>>

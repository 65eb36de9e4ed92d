import { MessageType, PaymentType, TopicName } from "../../app/foundation/constants/enums.ts"
import { STORED_ORIGIN } from "../http/exchange.ts"
import type { Service } from "../service.ts"
import type { Order, Payment, Product } from "../store/commerce.ts"
import { LINK_HOST } from "../store/wire.ts"
import { notifyAccount } from "./notices.ts"

/**
 * Adds notices about a payment to the notification channels of the user who paid and of the user who
 * earned it. For products, see `sendOrder`.
 */
export const sendReceipts = (service: Service, payment: Payment): void => {
  const { type, roomId, ownerId, payerId, amount, currency } = payment
  const { receipt, income } = NOTICES[type] ?? {}
  const room = service.store.rooms.get(roomId)
  if (!receipt || !room) return
  const content = {
    amountUsd: amount,
    currency,
    roomName: room.name ?? undefined,
    roomType: room.type,
    dashboardUrl: DETAILS,
    deepLink: `${LINK_HOST}/room/${roomId}`,
  }
  notifyAccount(service, payerId, TopicName.RECEIPTS, ownerId, receipt, content)
  if (income) notifyAccount(service, ownerId, TopicName.PAYMENTS, payerId, income, content)
}

const DETAILS = `${STORED_ORIGIN}/pages/earnings`

const NOTICES: Record<PaymentType, { receipt: MessageType; income?: MessageType } | undefined> = {
  // The buyer and the seller of a product get a message about the order instead.
  [PaymentType.Product]: undefined,
  [PaymentType.RedEnvelope]: undefined,
  [PaymentType.PayPerPost]: { receipt: MessageType.PAYMENT_RECEIPT },
  [PaymentType.PaidLike]: {
    receipt: MessageType.PAYMENT_RECEIPT,
    income: MessageType.TIP_INCOME,
  },
  [PaymentType.Donate]: {
    receipt: MessageType.PAYMENT_RECEIPT,
    income: MessageType.DONATION_INCOME,
  },
  [PaymentType.Subscription]: {
    receipt: MessageType.SUBSCRIPTION_RECEIPT,
    income: MessageType.SUBSCRIPTION_INCOME,
  },
  [PaymentType.AppointmentInvite]: {
    receipt: MessageType.APPOINTMENT_RECEIPT,
    income: MessageType.PAY_FOR_APPOINTMENT,
  },
}

/** The buyer and the seller get the same message about an order, with its address. */
export const sendOrder = (
  service: Service,
  order: Order,
  product: Product,
  messageUuid = "",
): void => {
  const { buyerId } = order
  const { ownerId } = product
  const content = {
    ...order.address,
    customerId: buyerId,
    productOwnerId: ownerId,
    roomId: product.roomId,
    topicId: service.store.messages.get(messageUuid)?.topicId,
    messageUuid,
    productId: product.id,
    quantity: order.quantity,
    totalAmount: order.amount,
    currency: order.currency,
    dashboardUrl: DETAILS,
  }
  const type = MessageType.BUY_PRODUCT
  notifyAccount(service, buyerId, TopicName.RECEIPTS, ownerId, type, content)
  notifyAccount(service, ownerId, TopicName.RECEIPTS, buyerId, type, content)
}

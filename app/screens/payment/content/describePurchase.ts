/*
 * Turns a purchase and its price into a record with a single item, which `payOnce` logs after a
 * successful payment.
 */
import { CONSISTENT_PAYMENT_TYPE } from "../paymentTypes"
import type { Purchase } from "../purchase"

/** The purchase for the statistics. */
export const describePurchase = (
  { paymentType, message, product, order }: Purchase,
  price: { amount: string; currency: string },
  paymentId?: number,
) => {
  // The sheet keeps amounts as strings. The number is the total, and also the item's price if
  // there is no product.
  const amount = Number(price.amount)
  return {
    currency: price.currency,
    items: [
      {
        item_id: message?.id ?? "",
        item_name: message?.content?.message?.slice(0, 20) || "No text content",
        item_category: CONSISTENT_PAYMENT_TYPE[paymentType]().toUpperCase(),
        price: product?.price ?? amount,
        quantity: order?.quantity ?? 1,
      },
    ],
    transaction_id: String(paymentId ?? ""),
    shipping: product?.shippingPrice ?? 0,
    value: amount,
  }
}

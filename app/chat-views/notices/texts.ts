/*
 * Holds the wording around orders: the link titles, the greeting and the text for either side. The
 * last placeholder of both order texts, {delivery}, takes the finished shippingAddress text or an
 * empty string, so the label disappears along with the address.
 */
import { text } from "@/foundation"

export const texts = {
  privateWithSeller: text("lists.message.order.private-with-seller", "1-on-1 chat with the seller"),
  privateWithCustomer: text(
    "lists.message.order.private-with-customer",
    "1-on-1 chat with the customer",
  ),
  defaultMessage: text("lists.message.order.defaultMessage", "Hello! This is about the order"),
  shippingAddress: text("lists.message.order.shippingAddress", "Shipping Address: {delivery}"),
  orderForCustomer: text(
    "lists.message.order.order-for-customer",
    "Thanks! Your payment of {amount} was processed. {userName} will be in touch soon!\nProduct: {name}\nQuantity: {quantity}\n{delivery}",
  ),
  orderForSeller: text(
    "lists.message.order.order-for-seller",
    "Congrats! Sold! Contact {userName} and ship now! Details: {url}\nProduct: {name}\nQuantity: {quantity}\nPrice: {amount}\n{delivery}",
  ),
}

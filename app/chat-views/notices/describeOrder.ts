import type { MessageContent } from "@/data/protocol"
import { currencyFormat } from "@/foundation"
import { messages } from "./messages"

type Order = {
  content: MessageContent
  /** The viewer has bought; otherwise sold. */
  isCustomer: boolean
  /** Of the other side of the deal. */
  userName?: string | null
  productName?: string | null
}

/** What the buyer and the seller read of an order. */
export const describeOrder = ({ content, isCustomer, userName, productName }: Order): string => {
  const { url = "", quantity = "", amount, currency } = content
  const address = describeShipping(content, isCustomer)
  const describe = isCustomer ? messages.orderForCustomer : messages.orderForSeller
  return describe({
    url,
    quantity,
    userName: userName ?? "",
    name: productName ?? "",
    amount: currencyFormat(amount ?? 0, currency),
    delivery: address ? messages.shippingAddress({ delivery: address }) : "",
  })
}

/** Only the seller needs to reach the buyer. */
const describeShipping = (content: MessageContent, isCustomer: boolean): string => {
  const { streetAddress, apartment, city, state, zipCode, country, phone, email } = content
  const join = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(", ")
  const lines = [join(streetAddress, apartment), join(city, state, zipCode), country]
  return [...lines, ...(isCustomer ? [] : [phone, email])].filter(Boolean).join("\n")
}

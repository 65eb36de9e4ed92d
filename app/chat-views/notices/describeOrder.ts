import type { MessageContent } from "@/data/protocol"
import { currencyFormat } from "@/foundation"
import { texts } from "./texts"

type Order = {
  content: MessageContent
  /** Whether the viewer is the buyer. Otherwise, the viewer is the seller. */
  isCustomer: boolean
  /** The name of the other party. */
  userName?: string | null
  productName?: string | null
}

/** Returns the text about an order for the buyer or the seller. */
export const describeOrder = ({ content, isCustomer, userName, productName }: Order): string => {
  const { url = "", quantity = "", amount, currency } = content
  const address = describeShipping(content, isCustomer)
  const describe = isCustomer ? texts.orderForCustomer : texts.orderForSeller
  return describe({
    url,
    quantity,
    userName: userName ?? "",
    name: productName ?? "",
    amount: currencyFormat(amount ?? 0, currency),
    delivery: address ? texts.shippingAddress({ delivery: address }) : "",
  })
}

/** Only the seller needs the contact details of the buyer. */
const describeShipping = (content: MessageContent, isCustomer: boolean): string => {
  const { streetAddress, apartment, city, state, zipCode, country, phone, email } = content
  const join = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(", ")
  const lines = [join(streetAddress, apartment), join(city, state, zipCode), country]
  return [...lines, ...(isCustomer ? [] : [phone, email])].filter(Boolean).join("\n")
}

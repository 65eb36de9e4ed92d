import type { Product, ShippingAddress } from "@/data/protocol"
import { addAmounts } from "@/foundation"

type Offer = Pick<Product, "price" | "shippingPrice" | "shippingDescription">

/** The price of all items with shipping, which is paid once per order. */
export const getTotal = ({ price, shippingPrice }: Offer, quantity: number): number =>
  addAmounts(price * quantity, shippingPrice ?? 0)

/** Whether the seller needs an address. */
export const isShipped = ({ shippingPrice, shippingDescription }: Offer): boolean =>
  Boolean(shippingPrice || shippingDescription)

/** The address as lines of text. */
export const describeAddress = (address: ShippingAddress): string => {
  const { streetAddress, apartment, city, state, country, phone, email } = address
  const place = [streetAddress, apartment, city, state, country].filter(Boolean).join(", ")
  return [place, phone, email].filter(Boolean).join("\n")
}

import type { Product } from "@/data/protocol"
import { addAmounts } from "@/foundation"

type Offer = Pick<Product, "price" | "shippingPrice" | "shippingDescription">

/** The price of all items with shipping, which is paid once per order. */
export const getTotal = ({ price, shippingPrice }: Offer, quantity: number): number =>
  addAmounts(price * quantity, shippingPrice ?? 0)

/** Whether the seller needs an address. */
export const isShipped = ({ shippingPrice, shippingDescription }: Offer): boolean =>
  Boolean(shippingPrice || shippingDescription)

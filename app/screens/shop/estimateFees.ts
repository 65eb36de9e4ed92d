import { APPROX_FEE, PELNO_FEE } from "@/foundation"
import type { ProductValues } from "./productValues"

/** The fees for each sold unit, in cents. The tax is contained in what the seller receives. */
export const estimateFees = ({ price, shippingPrice, isTaxed, taxFeePct }: Priced) => {
  const total = toCents(price) + toCents(shippingPrice)
  const card = Math.round(total * APPROX_FEE) + 30
  const platform = Math.round(total * PELNO_FEE)
  const received = Math.max(total - platform - card, 0)
  const rate = isTaxed ? Number(taxFeePct) / 100 || 0 : 0
  return { total, card, platform, tax: Math.round(received - received / (1 + rate)) }
}

type Priced = Pick<ProductValues, "price" | "shippingPrice" | "isTaxed" | "taxFeePct">

/** An incomplete number counts as zero. */
const toCents = (amount: string): number => Math.round(Number(amount) * 100) || 0

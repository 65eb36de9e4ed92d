import type { Product, ProductEvent } from "@/data/protocol"
import { compareAttachments } from "./compareAttachments"
import type { ProductChanges } from "./ProductsMethods"

/**
 * An event contains either the pictures or the other fields. Empty required fields keep their stored
 * values, empty optional fields are cleared.
 */
export const readProductEvent = (
  event: Omit<ProductEvent, "id">,
  { id, attachments }: Pick<Product, "id" | "attachments">,
): ProductChanges => {
  if (event.attachments) {
    const { addedAttachments } = compareAttachments(event.attachments, attachments)
    return { id, attachments: addedAttachments }
  }
  return {
    id,
    name: event.name || undefined,
    price: event.price || undefined,
    currency: event.currency,
    taxCode: event.taxCode,
    taxFeePct: event.taxFeePct,
    description: event.description || undefined,
    quantity: event.isInfinite ? null : event.quantity,
    shippingPrice: event.shippingPrice ?? null,
    shippingDescription: event.shippingDescription ?? null,
  }
}

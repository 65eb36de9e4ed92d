import type { Product, ProductAttachment } from "@/data/protocol"
import { compareAttachments } from "./compareAttachments"
import type { ProductChanges } from "./ProductsMethods"

type ProductEvent = Omit<Partial<Product>, "attachments"> & {
  attachments?: ProductAttachment[]
  /** There is no end of them. */
  isInfinite?: boolean
}

/**
 * An event tells of the pictures or of the other fields. Of these, the empty ones leave what is
 * stored; only what a product can do without is cleared.
 */
export const readProductEvent = (
  event: ProductEvent,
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
    taxCode: event.taxCode || undefined,
    taxFeePct: event.taxFeePct || undefined,
    description: event.description || undefined,
    quantity: event.isInfinite ? null : event.quantity,
    shippingPrice: event.shippingPrice ?? null,
    shippingDescription: event.shippingDescription ?? null,
  }
}

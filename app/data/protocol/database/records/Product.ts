import { Currency, type ProductState, safeJSONParse, safeJSONStringify } from "@/foundation"
import { date, double, integer, recordClass, text } from "@/platform/database"

/** A product in the shop of a room. */
export class Product extends recordClass("Product", "id", {
  id: text({ indexed: true }),
  name: text({ indexed: true }),
  description: text({ indexed: true }),
  /** The JSON text behind `attachments`. */
  _attachments: text({ optional: true }),
  /** The remaining quantity. Absent if it is unlimited. */
  quantity: integer({ optional: true }),
  taxCode: text({ optional: true }),
  /** In per cent, with fractions. */
  taxFeePct: double({ optional: true }),
  state: text<ProductState>({ optional: true }),
  created: date(),
  price: double({ default: 0 }),
  currency: text<Currency>({ default: Currency.USD }),
  shippingDescription: text({ optional: true }),
  shippingPrice: double({ optional: true, default: 0 }),
  roomId: text({ indexed: true }),
  /** The seller. */
  ownerId: text({ indexed: true }),
}) {
  /** Returns a new copy each time. To store changes, assign it again. */
  get attachments(): ProductAttachment[] | undefined {
    return safeJSONParse<ProductAttachment[]>(this._attachments) ?? undefined
  }

  set attachments(attachments: ProductAttachment[] | undefined) {
    this._attachments = safeJSONStringify(attachments) ?? null
  }

  /** Without `attachments`, the stored ones stay unchanged. */
  post(saved?: { attachments?: ProductAttachment[] }): void {
    if (saved?.attachments) this.attachments = saved.attachments
  }
}

/** A picture of a product. */
export type ProductAttachment = {
  /** Set by the service when the picture is added to the product. */
  id?: string
  /** The picture shown first. */
  isMain?: boolean
  url?: string
  path?: string
  type?: string
  name?: string
  contentType?: string
  thumbnailUrl?: string | null
  size?: number
}

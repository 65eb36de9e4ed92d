import { Currency, type ProductState, safeJSONParse, safeJSONStringify } from "@/foundation"
import { date, double, integer, recordClass, text } from "@/platform/database"

/** Something sold in a room's shop. */
export class Product extends recordClass("Product", "id", {
  id: text({ indexed: true }),
  name: text({ indexed: true }),
  description: text({ indexed: true }),
  /** The JSON text behind `attachments`. */
  _attachments: text({ optional: true }),
  /** How many are left. Absent when there is no end of them. */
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
  /** Who sells it. */
  ownerId: text({ indexed: true }),
}) {
  /** A fresh copy: changes to it are stored only when it is assigned again. */
  get attachments(): ProductAttachment[] | undefined {
    return safeJSONParse<ProductAttachment[]>(this._attachments) ?? undefined
  }

  set attachments(attachments: ProductAttachment[] | undefined) {
    this._attachments = safeJSONStringify(attachments) ?? null
  }

  /** A save without attachments leaves the stored ones as they are. */
  post(saved?: { attachments?: ProductAttachment[] }): void {
    if (saved?.attachments) this.attachments = saved.attachments
  }
}

/** A picture of a product. */
export type ProductAttachment = {
  /** Given by the service once the picture belongs to the product. */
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

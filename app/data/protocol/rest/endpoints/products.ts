import type { Http } from "@/platform/http"
import type { ProductAttachment, RecordValues, RedEnvelope } from "../../database"
import { path } from "../path"
import { transformProductResponse, transformProductsResponse } from "../replyTransforms"
import {
  type ProductFields,
  transformProductRequest,
  transformRedEnvelopeRequest,
} from "../requestTransforms"

/** Products, orders and red envelopes. */
export const productEndpoints = (http: Http) => ({
  createProduct: (product: ProductFields) =>
    http.post("/shop-products", product, {
      ...transformProductRequest,
      ...transformProductResponse,
    }),

  updateProduct: (product: ProductFields & { id: string }) =>
    http.patch(path`/shop-products/${product.id}`, product, {
      ...transformProductRequest,
      ...transformProductResponse,
    }),

  getProducts: (params: { productId?: string; roomId?: string }) =>
    http.get("/shop-products", params, transformProductsResponse),

  /** The products of a room that changed since `modified`. */
  syncProducts: (room: { roomId: string; modified?: string | Date }) =>
    http.post("/shop-products/sync", room, { ...transformProductsResponse, isRepeatable: true }),

  addProductAttachments: ({
    productId,
    attachments,
  }: {
    productId: string
    attachments: ProductAttachment[]
  }) => http.post(path`/shop-products/${productId}/attachments`, { attachments }),

  removeProductAttachment: ({ productId, id }: { productId: string; id: string }) =>
    http.delete(path`/shop-products/${productId}/attachments/${id}`),

  confirmOrder: (order: Order) => http.post<{ id: number }>("/orders", order),

  createRedEnvelope: (envelope: NewRedEnvelope) =>
    http.post("/red-envelopes", envelope, transformRedEnvelopeRequest),

  openRedEnvelope: (envelope: { redEnvelopeId: string }) =>
    http.post("/red-envelopes/open", envelope),
})

/** `totalUsd` and `totalMbtc` are the price in both currencies. */
type NewRedEnvelope = RecordValues<RedEnvelope> & { totalUsd?: number; totalMbtc?: number }

/** The address is only needed for a product that is shipped. */
type Order = { roomId: string; productId: string; quantity: number } & Partial<ShippingAddress>

/** Where the seller sends a product, as entered by the buyer. */
export type ShippingAddress = {
  streetAddress: string
  apartment: string
  city: string
  state: string
  zipCode: string
  /** The name of the country. */
  country: string
  phone: string
  email: string
}

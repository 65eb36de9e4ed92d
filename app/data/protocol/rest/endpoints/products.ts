import type { Http } from "@/platform/http"
import { path } from "../path"
import { transformProductResponse, transformProductsResponse } from "../replyTransforms"
import { transformProductRequest, transformRedEnvelopeRequest } from "../requestTransforms"
import type { Fields } from "./Fields"

/** A room's shop: products, orders and red envelopes. */
export const productEndpoints = (http: Http) => ({
  createProduct: (product: Fields) =>
    http.post("/shop-products", product, {
      ...transformProductRequest,
      ...transformProductResponse,
    }),

  updateProduct: (product: Fields<"id">) =>
    http.patch(path`/shop-products/${product.id}`, product, {
      ...transformProductRequest,
      ...transformProductResponse,
    }),

  getProducts: (params: { productId?: string; roomId?: string }) =>
    http.get("/shop-products", params, transformProductsResponse),

  /** The products of a room that changed since `modified`. */
  syncProducts: (room: { roomId: string; modified?: string | Date }) =>
    http.post("/shop-products/sync", room, transformProductsResponse),

  addProductAttachments: ({
    productId,
    attachments,
  }: {
    productId: string
    attachments: Fields[]
  }) => http.post(path`/shop-products/${productId}/attachments`, { attachments }),

  removeProductAttachment: ({ productId, id }: { productId: string; id: string }) =>
    http.delete(path`/shop-products/${productId}/attachments/${id}`),

  confirmOrder: (order: Fields) => http.post<{ id: number }>("/orders", order),

  createRedEnvelope: (data: Fields) =>
    http.post("/red-envelopes", data, transformRedEnvelopeRequest),

  openRedEnvelope: (data: Fields) => http.post("/red-envelopes/open", data),
})

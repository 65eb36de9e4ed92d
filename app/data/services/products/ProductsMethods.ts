import type { HttpClient, Product, ProductAttachment, RecordValues } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

export type ProductFields = RecordValues<Product> & { attachments?: ProductAttachment[] }

/** What is sold in the rooms' shops. */
export class ProductsMethods {
  getProduct(
    this: Api,
    _product: { id?: string | null; roomId?: string | null; force?: boolean },
  ): ReaderPair<Product, ReturnType<HttpClient["getProducts"]>> {
    throw new Error("not built")
  }

  getProducts(this: Api, _room: { roomId?: string | null }): ReaderPair<Results<Product>> {
    throw new Error("not built")
  }

  /** Brings the red envelopes of the room too. */
  syncProducts(this: Api, _room: { roomId: string }): Promise<unknown> {
    throw new Error("not built")
  }

  addProduct(this: Api, _product: ProductFields): ReturnType<HttpClient["createProduct"]> {
    throw new Error("not built")
  }

  /** Without a list of pictures, they stay as they are. */
  updateProduct(this: Api, _changes: ProductFields & { id: string }): Promise<void> {
    throw new Error("not built")
  }

  updateProductFromEvent(this: Api, _data: unknown): Promise<void> {
    throw new Error("not built")
  }
}

import type { HttpClient, Product, ProductEvent } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"
import { beginList } from "../synchronisation/marks"
import { compareAttachments } from "./compareAttachments"
import { type ProductQuery, readProduct } from "./readProduct"
import { readProductEvent } from "./readProductEvent"
import { storeProducts } from "./storeProducts"
import { updateProduct } from "./updateProduct"

type ProductFields = Parameters<HttpClient["createProduct"]>[0]
export type ProductChanges = ProductFields & { id: string }

/** The products in the shops of the rooms. */
export class ProductsMethods {
  static readonly getAttachments = compareAttachments

  getProduct(
    this: Api,
    query: ProductQuery,
  ): ReaderPair<Product, ReturnType<HttpClient["getProducts"]>> {
    return readProduct(this, "Product", query)
  }

  /** No screen uses this. */
  getProducts(this: Api, { roomId }: { roomId?: string | null }): ReaderPair<Results<Product>> {
    return roomId ? [this.db.getCollection("Product").filtered("roomId == $0", roomId)] : []
  }

  /** Fetches the products and red envelopes of a room that have changed since the last time. */
  async syncProducts(
    this: Api,
    { roomId }: { roomId?: string | null },
  ): Promise<Awaited<ReturnType<HttpClient["syncProducts"]>>> {
    if (!roomId) return Promise.reject()
    const { db } = this
    const { since: modified, complete } = beginList(db, "products", roomId)
    const reply = await this.http.syncProducts({ roomId, modified })
    storeProducts(db, reply.data)
    complete()
    return reply
  }

  addProduct(this: Api, product: ProductFields): ReturnType<HttpClient["createProduct"]> {
    const { db } = this
    return storeReply(this.http.createProduct(product), ({ data }) => storeProducts(db, [data]))
  }

  /** Finds a product with one of these names that the viewer has created since then. */
  async findCreatedProduct(
    this: Api,
    { roomId, names, since }: { roomId: string; names: readonly string[]; since: Date },
  ): Promise<Product | undefined> {
    storeProducts(this.db, (await this.http.getProducts({ roomId })).data)
    return this.db
      .getCollection("Product")
      .filtered("roomId == $0 AND ownerId == $1", roomId, this.currentUser?.id ?? "")
      .snapshot()
      .find(({ name, created }) => names.includes(name) && created >= since)
  }

  /** Resolves once the service has accepted the changes. Without `attachments`, the pictures stay. */
  async updateProduct(this: Api, changes: ProductChanges): Promise<void> {
    if (!changes.id) throw new Error("Api::updateProduct – id is required")
    await updateProduct(this, changes)
  }

  /** Another device or member has changed a product. */
  async updateProductFromEvent(this: Api, event: ProductEvent): Promise<void> {
    const product = this.db.getById("Product", event.id)
    if (product) this.db.safeSave("Product", readProductEvent(event, product))
  }
}

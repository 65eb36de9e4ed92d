import {
  cast,
  type HttpClient,
  ProductDatabaseJSONSchema,
  type ProductEvent,
  type RedEnvelope,
} from "@/data/protocol"
import { ProductType } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import { type ProductQuery, readProduct } from "../products/readProduct"
import { storeProducts } from "../products/storeProducts"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"

/** A red envelope contains money that a member gives to the first members who open it. */
export class RedEnvelopesMethods {
  getRedEnvelope(
    this: Api,
    query: ProductQuery,
  ): ReaderPair<RedEnvelope, ReturnType<HttpClient["getProducts"]>> {
    return readProduct(this, "RedEnvelope", query)
  }

  /** No screen uses this. */
  getRedEnvelopes(
    this: Api,
    { roomId }: { roomId?: string | null },
  ): ReaderPair<Results<RedEnvelope>> {
    return roomId ? [this.db.getCollection("RedEnvelope").filtered("roomId == $0", roomId)] : []
  }

  /** No screen uses this. */
  addRedEnvelope(
    this: Api,
    envelope: Parameters<HttpClient["createRedEnvelope"]>[0],
  ): ReturnType<HttpClient["createRedEnvelope"]> {
    return this.http.createRedEnvelope(envelope)
  }

  /** No screen uses this. */
  openRedEnvelope(
    this: Api,
    envelope: Parameters<HttpClient["openRedEnvelope"]>[0],
  ): ReturnType<HttpClient["openRedEnvelope"]> {
    const { db } = this
    return storeReply(this.http.openRedEnvelope(envelope), ({ data }) => {
      const opened = { type: ProductType.RED_ENVELOPE, ...(data as object) }
      storeProducts(db, [cast(ProductDatabaseJSONSchema, opened)])
    })
  }

  /** The members who opened a red envelope, and the amount each of them got. */
  getRedEnvelopesStatistic(
    this: Api,
    query: Parameters<HttpClient["getRedEnvelopesStatistic"]>[0],
  ): ReturnType<HttpClient["getRedEnvelopesStatistic"]> {
    return this.http.getRedEnvelopesStatistic(query)
  }

  /** Fields that the event lacks, and empty texts, keep their stored values. */
  async updateRedEnvelopeFromEvent(this: Api, { id, ...changes }: ProductEvent): Promise<void> {
    if (!this.db.getById("RedEnvelope", id)) return
    this.db.safeSave("RedEnvelope", {
      id,
      price: changes.price,
      quantity: changes.quantity ?? undefined,
      name: changes.name || undefined,
      cover: changes.cover || undefined,
      state: changes.state || undefined,
      description: changes.description || undefined,
    })
  }
}

import { cast, type HttpClient, ProductDatabaseJSONSchema, type RedEnvelope } from "@/data/protocol"
import { noop, ProductType } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import { type ProductQuery, readProduct } from "../products/readProduct"
import { storeProducts } from "../products/storeProducts"
import type { ReaderPair } from "../ReaderPair"

/** Amounts that members share with the first who open them. */
export class RedEnvelopesMethods {
  getRedEnvelope(
    this: Api,
    query: ProductQuery,
  ): ReaderPair<RedEnvelope, ReturnType<HttpClient["getProducts"]>> {
    return readProduct(this, "RedEnvelope", query)
  }

  getRedEnvelopes(
    this: Api,
    { roomId }: { roomId?: string | null },
  ): ReaderPair<Results<RedEnvelope>> {
    return roomId ? [this.db.getCollection("RedEnvelope").filtered("roomId == $0", roomId)] : []
  }

  addRedEnvelope(
    this: Api,
    envelope: Parameters<HttpClient["createRedEnvelope"]>[0],
  ): ReturnType<HttpClient["createRedEnvelope"]> {
    return this.http.createRedEnvelope(envelope)
  }

  openRedEnvelope(
    this: Api,
    envelope: Parameters<HttpClient["openRedEnvelope"]>[0],
  ): ReturnType<HttpClient["openRedEnvelope"]> {
    const { db } = this
    const request = this.http.openRedEnvelope(envelope)
    request
      .then(({ data }) => {
        const opened = { type: ProductType.RED_ENVELOPE, ...(data as object) }
        storeProducts(db, [cast(ProductDatabaseJSONSchema, opened)])
      })
      .catch(noop)
    return request
  }

  /** Who took a share, and how much. */
  getRedEnvelopesStatistic(
    this: Api,
    query: Parameters<HttpClient["getRedEnvelopesStatistic"]>[0],
  ): ReturnType<HttpClient["getRedEnvelopesStatistic"]> {
    return this.http.getRedEnvelopesStatistic(query)
  }

  /** What the event lacks, or has empty, stays. No quantity left is a quantity too. */
  async updateRedEnvelopeFromEvent(this: Api, data: unknown): Promise<void> {
    const changes = (data ?? {}) as Partial<RedEnvelope>
    const id = String(changes.id ?? "")
    if (!this.db.getById("RedEnvelope", id)) return
    this.db.safeSave("RedEnvelope", {
      id,
      price: changes.price,
      quantity: changes.quantity,
      name: changes.name || undefined,
      cover: changes.cover || undefined,
      state: changes.state || undefined,
      description: changes.description || undefined,
    })
  }
}

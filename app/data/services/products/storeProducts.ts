import type { DatabaseClient, HttpClient } from "@/data/protocol"
import { ProductType } from "@/foundation"

type ReceivedProduct = Awaited<ReturnType<HttpClient["getProducts"]>>["data"][number]

/** The service lists red envelopes among the products. They are stored in their own table. */
export const storeProducts = (db: DatabaseClient, products: readonly ReceivedProduct[]): void => {
  const isEnvelope = (product: ReceivedProduct): product is ReceivedEnvelope =>
    product.type === ProductType.RED_ENVELOPE
  const envelopes = products.filter(isEnvelope)
  const others = products.filter((product) => !isEnvelope(product))
  if (envelopes.length) db.safeSave("RedEnvelope", envelopes)
  if (others.length) db.safeSave("Product", others)
}

type ReceivedEnvelope = ReceivedProduct & { quantity: number }

import type { HttpClient, RecordOf } from "@/data/protocol"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"
import { storeReply } from "../storeReply"
import { storeProducts } from "./storeProducts"

export type ProductQuery = {
  id?: string | null
  roomId: string | null | undefined
  force?: boolean
}

/** Reads a product or red envelope. With `force`, it can be fetched even if it is stored. */
export const readProduct = <Table extends "Product" | "RedEnvelope">(
  api: Api,
  table: Table,
  { id, roomId, force }: ProductQuery,
): ReaderPair<RecordOf<Table>, ReturnType<HttpClient["getProducts"]>> => {
  if (!id || !roomId) return []
  const { db, http } = api
  const stored = db.getById(table, id)
  if (stored && !force) return [stored]
  const fetch = () =>
    storeReply(http.getProducts({ productId: id, roomId }), ({ data }) => storeProducts(db, data))
  return [stored, fetch]
}

import { expect, test } from "vitest"
import { type DonorsRequest, toDonorsQuery } from "./toDonorsQuery"

test.each<[type: DonorsRequest["type"], id: string | undefined, path: string]>([
  ["donate", "7", "rooms/7"],
  ["tip", "uuid", "messages/uuid"],
  ["tip", undefined, "messages/paid-likes"],
  ["payPerPost", "uuid", "messages/uuid/paid-post"],
  ["Product", "uuid", "messages/uuid/product-buy"],
])("the list of payers for the type %s and the id %s", (kind, requested, path) => {
  const { type, id = "", paymentTypeUrl = "" } = toDonorsQuery({ type: kind, id: requested })
  expect(`${type}/${id}${paymentTypeUrl}`).toBe(path)
})

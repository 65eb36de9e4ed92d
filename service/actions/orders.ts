import { ProductState } from "../../app/foundation/constants/enums.ts"
import { badRequest } from "../http/refusal.ts"
import type { Order, Payment } from "../store/commerce.ts"
import type { Store } from "../store/store.ts"
import { giveUpPayments } from "./payments.ts"

/** In ms. The time that a buyer has for the payment. */
const RESERVATION = 10 * 60_000

/** Holds the items back until the buyer has paid, so that nobody else can pay for them as well. */
export const reserve = (store: Store, order: Order): void => {
  const { commerce } = store
  if (order.state === "PAID") throw badRequest("You have paid for this order")
  const now = Date.now()
  const isReserved = ({ state, productId }: Order) =>
    state === "RESERVED" && productId === order.productId
  const others = [...commerce.orders.values()].filter((one) => one !== order && isReserved(one))
  for (const one of others)
    if (one.buyerId === order.buyerId || one.reservedUntil <= now) release(store, one)

  const product = commerce.products.get(order.productId)
  if (product?.state === ProductState.EXPIRED) throw badRequest("This product is no longer offered")
  const left = product?.quantity ?? Number.POSITIVE_INFINITY
  const reserved = others.filter(isReserved).reduce((sum, { quantity }) => sum + quantity, 0)
  if (order.quantity > left) throw badRequest("There are not that many left")
  if (order.quantity > left - reserved)
    throw badRequest("Somebody is paying for this product. Please try again in ten minutes.")
  Object.assign(order, { state: "RESERVED", reservedUntil: now + RESERVATION })
}

/** Gives up the order and its payments, unless the card is being charged at the moment. */
const release = (store: Store, order: Order) => {
  const isOwn = ({ orderId }: Payment) => orderId === order.id
  const payments = [...store.commerce.payments.values()].filter(isOwn)
  if (payments.some(({ state }) => state === "PROCESSING")) return
  order.state = "RELEASED"
  giveUpPayments(store, isOwn)
}

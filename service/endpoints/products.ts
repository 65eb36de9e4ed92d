/*
 * Serves the products of a room's shop, lets those with the `sell` permission edit them, and takes
 * orders. A change finds the product, checks the permission in the product's room, validates the
 * body, updates the stored object with a new `modified` time and then announces it. That time is
 * also what the sync route filters by. Orders go through a reservation before they are stored.
 */
import { Currency, ProductState, ProductType } from "../../app/foundation/constants/enums.ts"
import { findOwnRoom, findRoom } from "../actions/find.ts"
import { reserve } from "../actions/orders.ts"
import { roundMoney } from "../actions/payments.ts"
import { productFor, tellPictures, tellProduct } from "../actions/products.ts"
import { checkFiles } from "../files/checkFiles.ts"
import {
  asFields,
  asId,
  asList,
  asNumber,
  asOptionalText,
  asText,
  type Fields,
} from "../http/fields.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import type { Call, Endpoints } from "../http/router.ts"
import { sell } from "../permissions.ts"
import type { Order, Picture, Product } from "../store/commerce.ts"
import { now, type Store } from "../store/store.ts"

/** The rooms' shops. Only people who run a room may change its products. */
export const products: Endpoints = {
  "GET /v1/shop-products": ({ service: { store }, account, query }) => {
    const room = findRoom(store, account, query.get("roomId"))
    const id = query.get("productId")
    const offered = store.commerce.productsOf(room.id)
    return {
      content: (id ? offered.filter((one) => one.id === asId(id)) : offered).map(productFor),
    }
  },

  "POST /v1/shop-products/sync": ({ service: { store }, account, body }) => {
    const room = findRoom(store, account, body.roomId)
    // The comparison is strict: a product changed exactly at the given time is left out.
    const changed = store.commerce
      .productsOf(room.id)
      .filter(({ modified }) => modified > asText(body.modified))
    return { content: changed.map(productFor) }
  },

  "POST /v1/shop-products": ({ service: { store }, account, body }) => {
    const room = findRoom(store, account, body.roomId, sell)
    const created = now()
    // The fields from the body come only through `readPictures` and `readProduct`, so a client
    // can't set the owner, room or state. Both throw on bad input before the product is stored.
    const product: Product = {
      id: store.nextId(),
      created,
      modified: created,
      roomId: room.id,
      ownerId: account.id,
      type: ProductType.E_COMMERCE,
      state: ProductState.AVAILABLE,
      shares: [],
      attachments: readPictures(store, body.attachments, []),
      ...readProduct(body),
    }
    store.commerce.products.set(product.id, product)
    return productFor(product)
  },

  "PATCH /v1/shop-products/:id": (call) => {
    const { service, body } = call
    const product = findManaged(call)
    // The body is read as a whole, so a change must repeat name, description and price, and an
    // omitted shipping price becomes null. `readProduct` runs before the assignment, so texts or a
    // price it refuses leave the product as it was.
    Object.assign(product, readProduct(body), { modified: now() })
    // An absent list keeps the pictures, while an empty one removes them all.
    if ("attachments" in body)
      product.attachments = readPictures(service.store, body.attachments, product.attachments)
    tellProduct(service, product)
    return productFor(product)
  },

  "POST /v1/shop-products/:id/attachments": (call) => {
    const { service, body } = call
    const product = findManaged(call)
    // No known pictures are passed, so each one gets a new id, even if its address is already in
    // the product.
    const added = readPictures(service.store, body.attachments, [])
    product.attachments = [...product.attachments, ...added]
    product.modified = now()
    tellPictures(service, product)
    return added
  },

  "DELETE /v1/shop-products/:id/attachments/:pictureId": (call) => {
    const product = findManaged(call)
    const { attachments } = product
    product.attachments = attachments.filter(({ id }) => id !== asId(call.params.pictureId))
    // An unchanged length means that no picture had this id. Throwing here keeps `modified` as it
    // was and tells nobody.
    if (product.attachments.length === attachments.length) throw notFound("Picture")
    product.modified = now()
    tellPictures(call.service, product)
  },

  /** Creates an order and reserves its items. The stock is reduced when the order is paid. */
  "POST /v1/orders": ({ service: { store }, account, body }) => {
    const { roomId, productId, quantity: wanted } = body
    const room = findOwnRoom(store, account, roomId)
    const product = store.commerce.products.get(asId(productId))
    // Red envelopes are stored among the products too, so the type is checked to keep them from
    // being ordered. A missing product fails the room comparison.
    if (product?.roomId !== room.id || product.type !== ProductType.E_COMMERCE)
      throw notFound("Product")
    // A missing quantity counts as one; 0, 1.5 and NaN are refused.
    const quantity = asNumber(wanted) ?? 1
    if (!Number.isInteger(quantity) || quantity < 1) throw badRequest("Order one or more")
    // Shipping is charged once per order, not per item: a price of 20, a quantity of 3 and
    // shipping of 5 make 65. The price is taken from the stored product, never from the body.
    const order: Order = {
      id: store.nextId(),
      productId: product.id,
      buyerId: account.id,
      quantity,
      amount: roundMoney(product.price * quantity + (product.shippingPrice ?? 0)),
      currency: product.currency,
      address: Object.fromEntries(ADDRESS_FIELDS.map((name) => [name, asText(body[name])])),
      state: "RELEASED",
      reservedUntil: 0,
    }
    // The order is stored only after this call, so a reservation that throws leaves no order
    // behind.
    reserve(store, order)
    store.commerce.orders.set(order.id, order)
    return order
  },
}

/**
 * Only these fields of the body are copied into an order's address; others are ignored.
 */
const ADDRESS_FIELDS = [
  "streetAddress",
  "apartment",
  "city",
  "state",
  "zipCode",
  "country",
  "phone",
  "email",
]

/**
 * The room comes from the stored product, not from the request, so the permission is checked where
 * the product really belongs.
 */
const findManaged = ({ service: { store }, account, params }: Call): Product => {
  const product = store.commerce.products.get(asId(params.id))
  if (!product) throw notFound("Product")
  findRoom(store, account, product.roomId, sell)
  return product
}

const readProduct = (body: Fields) => {
  const [name, description, price] = [body.name, body.description, body.price]
  if (!asText(name) || !asText(description)) throw badRequest("Name and description are required")
  // Both ends are allowed, and numeric text such as "12.5" is accepted. The negated form also
  // refuses NaN.
  if (!(Number(price) >= 1 && Number(price) <= 999)) throw badRequest("A price is from 1 to 999")
  return {
    name: asText(name),
    description: asText(description),
    price: Number(price),
    currency: asText(body.currency) || Currency.USD,
    quantity: body.isInfinite ? null : (asNumber(body.quantity) ?? null),
    taxCode: asOptionalText(body.taxCode),
    taxFeePct: asNumber(body.taxFeePct) ?? null,
    shippingPrice: asNumber(body.shippingPrice) ?? null,
    shippingDescription: asOptionalText(body.shippingDescription),
  }
}

/**
 * Clients send recently added pictures without ids, so these are matched by address to keep their
 * id.
 */
const readPictures = (store: Store, list: unknown, known: readonly Picture[]): Picture[] =>
  asList(list)
    .map(asFields)
    .map((picture) => {
      const url = asText(picture.url)
      if (!url) throw badRequest("A picture needs its address")
      checkFiles(picture)
      // A picture with an id is matched by that id alone, one without by its address.
      const stored = known.find((one) =>
        picture.id ? one.id === asId(picture.id) : one.url === url,
      )
      // The spread comes first, so the checked values replace the client's. An id that isn't among
      // the known pictures is replaced by a new one.
      return { ...picture, url, isMain: picture.isMain === true, id: stored?.id ?? store.nextId() }
    })

/*
 * Creates red envelopes, lets members open them and reports who took how much. An envelope is
 * stored as a product: `price` stays the full amount, `quantity` counts the people who can still
 * open it, and `shares` records what was taken. The money left isn't stored but worked out from
 * the price and the shares. Opening one draws a share, records it, lowers the quantity and tells
 * the room.
 */
import { randomInt } from "node:crypto"
import {
  Currency,
  EventContentType,
  EventType,
  ProductState,
  ProductType,
} from "../../app/foundation/constants/enums.ts"
import { findOwnRoom } from "../actions/find.ts"
import { roundMoney } from "../actions/payments.ts"
import { productFor } from "../actions/products.ts"
import { tellMembers } from "../actions/tell.ts"
import { asId, asText } from "../http/fields.ts"
import { page } from "../http/page.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import type { Endpoints } from "../http/router.ts"
import type { Product } from "../store/commerce.ts"
import type { Account } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"

/** Red envelopes: an amount of money that a member shares among the first people who open it. */
export const redEnvelopes: Endpoints = {
  "POST /v1/red-envelopes": ({ service: { store }, account, body }) => {
    const room = findOwnRoom(store, account, body.roomId)
    const [price, quantity] = [Number(body.price), Number(body.quantity)]
    if (!(Number.isInteger(quantity) && quantity >= 2 && quantity <= 100))
      throw badRequest("From 2 to 100 people can share")
    // Everyone must get at least one cent: a price of 1 is just enough for 100 people.
    if (!(price * 100 >= quantity)) throw badRequest("Everybody has to find something")
    const created = now()
    const envelope: Product = {
      id: store.nextId(),
      created,
      modified: created,
      roomId: room.id,
      ownerId: account.id,
      type: ProductType.RED_ENVELOPE,
      state: ProductState.AVAILABLE,
      name: asText(body.name),
      description: asText(body.description),
      price,
      quantity,
      currency: asText(body.currency) || Currency.USD,
      attachments: [],
      shares: [],
    }
    store.commerce.products.set(envelope.id, envelope)
    return productFor(envelope)
  },

  /** Each member can open an envelope once. */
  "POST /v1/red-envelopes/open": ({ service, account, body }) => {
    const { envelope, room } = find(service.store, account, body.redEnvelopeId ?? body.id)
    if (envelope.shares.some(({ accountId }) => accountId === account.id))
      throw badRequest("You have opened this one")
    // Once the last share is taken the quantity is 0, so nobody can open the envelope again.
    if (!envelope.quantity) throw badRequest("Nothing is left")
    // Has to run before the share is recorded and the quantity lowered, as both must still include
    // this person. The rounding gives `randomInt` the whole number it needs. With 10 left for 4
    // people, `chooseShare` gets 1000 cents and draws from 1 to 500; the last person gets all that
    // is left.
    const amount = chooseShare(Math.round(remaining(envelope) * 100), envelope.quantity) / 100
    envelope.shares.push({ accountId: account.id, amount, created: now() })
    envelope.quantity -= 1
    if (envelope.quantity === 0) envelope.state = ProductState.SOLD
    envelope.modified = now()
    tellMembers(service, room, {
      event: EventType.PRODUCT_STATE_CHANGED,
      contentType: EventContentType.PRODUCT,
      data: productFor(envelope),
    })
    return productFor(envelope)
  },

  "GET /v1/red-envelopes/:id/statistic": ({ service: { store }, account, params, query }) => {
    const { envelope } = find(store, account, params.id)
    const takers = envelope.shares.map(({ accountId, amount, created }) => ({
      id: accountId,
      trxAmount: amount,
      currency: envelope.currency,
      created,
    }))
    return {
      ...page(takers, query, envelope.price),
      startTime: envelope.created,
      remainingUsd: remaining(envelope),
    }
  },
}

/**
 * Ordinary products share the same map, so their ids are refused here. The room comes from the
 * envelope, and the caller must have access to it.
 */
const find = (store: Store, account: Account, id: unknown) => {
  const envelope = store.commerce.products.get(asId(id))
  if (envelope?.type !== ProductType.RED_ENVELOPE) throw notFound("Red envelope")
  return { envelope, room: findOwnRoom(store, account, envelope.roomId) }
}

/**
 * Rounded at the end because subtracting fractions leaves small errors: 10 with shares of 2.5 and
 * 3.1 taken gives 4.4.
 */
const remaining = ({ price, shares }: Product): number =>
  roundMoney(shares.reduce((left, { amount }) => left - amount, price))

/**
 * A random share in cents: at most twice the average, and leaving at least a cent for everyone
 * else.
 */
const chooseShare = (left: number, people: number): number =>
  people === 1
    ? left
    : randomInt(1, Math.min(left - people + 2, Math.floor((2 * left) / people) + 1))

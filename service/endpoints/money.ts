import type { Endpoints } from "../http/router.ts"

/** Nothing is sold yet; the client asks all the same when it opens or closes a room. */
export const money: Endpoints = {
  "POST /v1/shop-products/sync": () => ({ content: [] }),
  "GET /v2/subscriptions/stripe/products-prices": () => ({ isTrialAllowed: false, prices: [] }),
}

/*
 * Serves both sides of a subscription: the user who subscribes, changes the card or cancels, and
 * the room whose plans are listed, added and deactivated. Ids of plans, subscriptions and prices
 * go into the path, while filters and paging go into the query string. Both lists of subscriptions
 * share one transform, and the plans of a room have their own.
 */
import { convertObjectToQueryString, type SubscriptionPlanState } from "@/foundation"
import type { Http } from "@/platform/http"
import type { ProductPrice } from "../../schemas"
import { path } from "../path"
import { transformProductPrices, transformSubscriptionPlansResponse } from "../replyTransforms"
import { version2 } from "../version2"
import type { PaymentMeans } from "./payments"

export const subscriptionEndpoints = (http: Http) => ({
  // `planId` is split off for the path, and the remaining fields, which say how the user pays,
  // form the body.
  subscriptionSubscribe: ({ planId, ...fields }: { planId: string } & PaymentMeans) =>
    http.post<{ state: SubscriptionPlanState }>(path`/subscriptions/subscribe/${planId}`, fields),

  // Both ids are in the path, so there is no body. The first is the id of the subscription, not of
  // its plan.
  updatePaymentMethod: ({ subscriptionId, paymentMethodId }: PaymentMethodChange) =>
    http.post<undefined>(path`/subscriptions/${subscriptionId}/payment-method/${paymentMethodId}`),

  cancelSubscriptionPlan: (id: string) => http.post(path`/subscriptions/${id}/cancel`),

  getSubscriptionsByRoom: (params?: SubscriptionQuery) =>
    http.get(
      `/subscriptions/active${convertObjectToQueryString(params)}`,
      {},
      transformSubscriptionPlansResponse,
    ),

  getMySubscriptions: (params?: SubscriptionQuery) =>
    http.get(
      `/subscriptions/my${convertObjectToQueryString(params)}`,
      {},
      transformSubscriptionPlansResponse,
    ),

  /** The subscription plans of a room. */
  getActiveProductPrices: (params?: SubscriptionQuery) =>
    http.get(
      `/subscriptions/stripe/products-prices${convertObjectToQueryString(params)}`,
      {},
      { ...version2, ...transformProductPrices },
    ),

  putProductPrice: (plan: NewPlan) => http.post("/subscriptions/stripe/products-prices", plan),

  // Takes the id of a price, not of a product or subscription.
  deactivateProductPrice: ({ id }: { id: string }) =>
    http.delete(path`/subscriptions/stripe/prices/${id}`),
})

type SubscriptionQuery = { roomId?: string; page?: number; size?: number }

type NewPlan = {
  product: { name: string; roomId: string; description: string }
  /**
   * The room is named once, in `product`. The ids are left out because the plan and its coupon
   * don't exist yet.
   */
  price: Omit<ProductPrice, "id" | "roomId" | "product" | "coupon"> & {
    coupon?: Omit<NonNullable<ProductPrice["coupon"]>, "id">
  }
}

type PaymentMethodChange = { subscriptionId: string; paymentMethodId: string }

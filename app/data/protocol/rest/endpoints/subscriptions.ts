import { convertObjectToQueryString, type SubscriptionPlanState } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import { transformProductPrices, transformSubscriptionPlansResponse } from "../replyTransforms"
import { version2 } from "../version2"
import type { Fields } from "./Fields"

export const subscriptionEndpoints = (http: Http) => ({
  subscriptionSubscribe: ({ planId, ...fields }: Fields<"planId">) =>
    http.post<{ state: SubscriptionPlanState }>(path`/subscriptions/subscribe/${planId}`, fields),

  updatePaymentMethod: ({ subscriptionId, paymentMethodId }: PaymentMethodChange) =>
    http.post(path`/subscriptions/${subscriptionId}/payment-method/${paymentMethodId}`),

  cancelSubscriptionPlan: (id: string) => http.post(path`/subscriptions/${id}/cancel`),

  getSubscriptionsByRoom: (params?: Fields) =>
    http.get(
      `/subscriptions/active${convertObjectToQueryString(params)}`,
      {},
      transformSubscriptionPlansResponse,
    ),

  getMySubscriptions: (params?: Fields) =>
    http.get(
      `/subscriptions/my${convertObjectToQueryString(params)}`,
      {},
      transformSubscriptionPlansResponse,
    ),

  /** The plans that a room offers. */
  getActiveProductPrices: (params?: Fields) =>
    http.get(
      `/subscriptions/stripe/products-prices${convertObjectToQueryString(params)}`,
      {},
      { ...version2, ...transformProductPrices },
    ),

  putProductPrice: (price: Fields) => http.post("/subscriptions/stripe/products-prices", price),

  deactivateProductPrice: ({ id }: { id: string }) =>
    http.delete(path`/subscriptions/stripe/prices/${id}`),
})

type PaymentMethodChange = { subscriptionId: string; paymentMethodId: string }

/*
 * Fetches what creators have earned, as lists of donors, amounts per room, product sales and
 * totals. These calls only read, and those that take `page` and `size` leave paging to the caller.
 * Donors of posts and receivers of red envelopes share `transformDonorsResponse`, so a change to
 * it affects both.
 */
import { convertObjectToQueryString } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import {
  transformDonorsResponse,
  transformPaymentsResponse,
  transformProductsStatisticResponse,
  transformTotalTransactionsHistoryResponse,
} from "../replyTransforms"

/** The earnings of creators. */
export const statisticEndpoints = (http: Http) => ({
  // `paymentTypeUrl` is appended outside the `path` template, so its slash stays as written. Type
  // "messages", id "m1" and "/product-buy" give /payments/statistic/messages/m1/product-buy.
  // Without an id the template already ends in a slash, which is why "paid-likes" has none: the
  // result is /payments/statistic/messages/paid-likes.
  getDonors: ({ type, id = "", paymentTypeUrl = "", page, size, roomId }: DonorsQuery) =>
    http.get(
      path`/payments/statistic/${type}/${id}` +
        paymentTypeUrl +
        convertObjectToQueryString({ page, size, roomId }),
      {},
      transformDonorsResponse,
    ),

  getPayments: (roomId?: string) =>
    http.get(
      `/payments/my-amount${convertObjectToQueryString({ roomId })}`,
      {},
      transformPaymentsResponse,
    ),

  getProductsStatistic: (params?: { page?: number; size?: number; roomId?: string }) =>
    http.get(
      `/payments/statistic/messages/products${convertObjectToQueryString(params)}`,
      {},
      transformProductsStatisticResponse,
    ),

  getRedEnvelopesStatistic: ({ redEnvelopeId, ...page }: RedEnvelopeQuery) =>
    http.get(path`/red-envelopes/${redEnvelopeId}/statistic`, page, transformDonorsResponse),

  getTotalPaymentsTransactionsHistory: () =>
    http.get("/payments/statistic/total", {}, transformTotalTransactionsHistoryResponse),

  getEarnings: () => http.get("/payments/statistic/life-time"),
})

type DonorsQuery = {
  type: "rooms" | "messages"
  /** The id of the room or message. Without it, the reply covers the likes of all posts. */
  id?: string
  /** The last part of the path. It selects the kind of payment. */
  paymentTypeUrl?: "" | "/product-buy" | "/paid-post" | "paid-likes"
  page?: number
  size?: number
  roomId?: string
}

type RedEnvelopeQuery = { redEnvelopeId: string; page?: number; size?: number }

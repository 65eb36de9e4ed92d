import { convertObjectToQueryString, PaymentType } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import { version2 } from "../version2"
import type { Fields } from "./Fields"

/** Paying, saved cards, and the account that creators are paid out to. */
export const paymentEndpoints = (http: Http) => ({
  /** With the secret, the card payment is confirmed at the provider. */
  getStripeClientSecret: ({ type, ...fields }: CardPayment) =>
    http.post<{ id: number; clientSecret: string }>(
      `/payments/stripe/${CARD_PATHS[type]}`,
      fields,
      version2,
    ),

  getStripeSessionId: ({ type, ...fields }: CardPayment) =>
    http.post(`/payments/stripe/${CARD_PATHS[type]}`, fields),

  cancelPaymentStripe: (data: { paymentId: string }) => http.post("/payments/stripe/fail", data),

  attachPaymentMethod: (data: { paymentMethodId: string }) =>
    http.post("/payments/stripe/payment-method/attach", data, version2),

  createPaymentMethod: (params: CardOfRoom) =>
    http.post<{ status: string; clientSecret: string }>(
      `/payments/stripe/setup-intent${convertObjectToQueryString(params)}`,
      undefined,
      version2,
    ),

  createCustomStripeAccount: (params: CardOfRoom) =>
    http.post(
      `/payments/stripe/customers${convertObjectToQueryString(params)}`,
      undefined,
      version2,
    ),

  getSavedCards: (params: {
    roomId?: string
    isSubscription?: boolean
    includeSetupIntents?: boolean
  }) => http.get<{ cards: SavedCard[] }>(`/payments/my-cards${convertObjectToQueryString(params)}`),

  getPaymentCustomAccount: (data: Fields) => http.post("/payments/accounts/custom", data),

  getRate: ({ type }: { type: string }) => http.get(path`/payments/hix/${type}/rate`),

  paymentHix: ({ type, ...fields }: { type: keyof typeof HIX_PATHS } & Fields) =>
    http.post(`/payments/hix/${HIX_PATHS[type]}`, fields),

  createStandartAccount: () =>
    http.post<{ providerAccountId?: string }>("/stripe/accounts/standard"),

  getAccountLinks: (params?: Fields) =>
    http.get<{ url?: string }>(
      `/stripe/accounts/account-links${convertObjectToQueryString(params)}`,
    ),

  /** "ACTIVE" once the account can be paid out to. */
  isAccountActive: () => http.get<string>("/stripe/accounts/active"),

  disconnectStripeAccount: () => http.post("/stripe/accounts/disconnect"),
})

const CARD_PATHS = {
  [PaymentType.Donate]: "donate",
  [PaymentType.PaidLike]: "pay",
  [PaymentType.Product]: "pay/product",
  [PaymentType.PayPerPost]: "pay/post",
  [PaymentType.AppointmentInvite]: "pay/appointment-invite",
}

const HIX_PATHS = { [PaymentType.Donate]: "donate", [PaymentType.PaidLike]: "tip" }

type CardPayment = { type: keyof typeof CARD_PATHS } & Fields
/** Of one that may be charged for subscriptions, also the permission. */
export type SavedCard = { id: string; last4?: string; brand?: string; setupIntent?: string }
type CardOfRoom = { roomId?: string; paymentMethodId?: string }

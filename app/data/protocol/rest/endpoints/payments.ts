import { convertObjectToQueryString, PaymentType } from "@/foundation"
import type { Http } from "@/platform/http"
import { path } from "../path"
import { version2 } from "../version2"

/** Payments, saved cards, and the account to which creators are paid out. */
export const paymentEndpoints = (http: Http) => ({
  /** The client confirms the payment at the card provider with the secret in the reply. */
  getStripeClientSecret: ({ type, ...fields }: Payment<typeof CARD_PATHS>) =>
    http.post<NewPayment>(`/payments/stripe/${CARD_PATHS[type]}`, fields, version2),

  getStripeSessionId: ({ type, ...fields }: Payment<typeof CARD_PATHS>) =>
    http.post(`/payments/stripe/${CARD_PATHS[type]}`, fields),

  cancelPaymentStripe: (data: { paymentId: string }) =>
    http.post<GivenUpPayment>("/payments/stripe/fail", data),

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

  getPaymentCustomAccount: (account: Record<string, unknown>) =>
    http.post("/payments/accounts/custom", account),

  getRate: ({ type }: { type: string }) => http.get(path`/payments/hix/${type}/rate`),

  paymentHix: ({ type, ...fields }: Payment<typeof HIX_PATHS>) =>
    http.post(`/payments/hix/${HIX_PATHS[type]}`, fields),

  createStandartAccount: () =>
    http.post<{ providerAccountId?: string }>("/stripe/accounts/standard"),

  getAccountLinks: (params?: { type: "ACCOUNT_ONBOARDING" }) =>
    http.get<{ url?: string }>(
      `/stripe/accounts/account-links${convertObjectToQueryString(params)}`,
    ),

  /** The reply is "ACTIVE" once money can be paid out to the account. */
  isAccountActive: () => http.get<string>("/stripe/accounts/active"),

  disconnectStripeAccount: () => http.post("/stripe/accounts/disconnect"),
})

/** Red envelopes are paid elsewhere, and the service charges for subscriptions itself. */
type PaidByCard = Exclude<
  PaymentType,
  typeof PaymentType.RedEnvelope | typeof PaymentType.Subscription
>

const CARD_PATHS: Record<PaidByCard, string> = {
  [PaymentType.Donate]: "donate",
  [PaymentType.PaidLike]: "pay",
  [PaymentType.Product]: "pay/product",
  [PaymentType.PayPerPost]: "pay/post",
  [PaymentType.AppointmentInvite]: "pay/appointment-invite",
}

const HIX_PATHS = { [PaymentType.Donate]: "donate", [PaymentType.PaidLike]: "tip" }

/** Which of the fields are needed depends on the type. */
type Payment<Paths> = {
  type: keyof Paths
  roomId?: string
  topicId?: string
  messageUuid?: string
  /** From the reply of `confirmOrder`. */
  orderId?: string
  appointmentInviteId?: string
  currency?: string
  amount?: number
} & PaymentMeans

type NewPayment = {
  id: number
  clientSecret: string
  /** The price that the service will charge. */
  amount?: number
  currency?: string
}

/** "PAID": the payment was made before it could be given up. "PROCESSING": it may still be made. */
type GivenUpPayment = { state?: "FAILED" | "PAID" | "PROCESSING" } | undefined

/** How the user pays. */
export type PaymentMeans = {
  paymentMethodId?: string
  paymentMethod?: "CARD"
  paymentProvider?: string
}

/** `setupIntent` is set if the card may be charged for subscriptions. */
export type SavedCard = { id: string; last4?: string; brand?: string; setupIntent?: string }
type CardOfRoom = { roomId?: string; paymentMethodId?: string }

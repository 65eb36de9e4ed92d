import { Http, HttpError, within } from "../http"
import { askForConfirmation } from "./askForConfirmation"
import { closeWallet, findWallet, openWallet, type WalletRequest } from "./wallet"

/**
 * The company that charges cards. Card numbers go there directly and never to our own service. To
 * change the company, replace this object. If the new one insists on its own fields for card
 * numbers, also replace the card form by a component with the same props.
 */
export const CardProvider = {
  configure(given: CardProviderSettings): void {
    settings = given
    wallet = undefined
  },

  /** Registers a card and returns its id, which all other requests use instead of the card number. */
  createPaymentMethod: ({ card, billingDetails }: PaymentParams): Promise<{ id: string }> =>
    ask("/payment-methods", { ...card, billingDetails }),

  /**
   * Pays. Only rejects if the card wasn't charged and no charge is under way. If the answer got lost,
   * it therefore waits until the provider can be reached again.
   */
  confirmPaymentIntent: (payment: {
    clientSecret: string
    paymentMethodId: string
    savePaymentMethod?: boolean
  }): Promise<void> => confirm(payment),

  /** Allows later charges of the card, for a subscription. */
  confirmSetupIntent: (setup: { clientSecret: string; paymentMethodId: string }): Promise<void> =>
    confirm(setup),

  /**
   * Whether the phone's wallet can pay. The browser may ask the company of the wallet, so only call
   * this when the user is about to pay.
   */
  hasWallet: (): Promise<boolean> => {
    wallet ??= findWallet(settings)
    return Promise.race([wallet, sleep(LONGEST_WALLET_SEARCH).then(() => false)])
  },

  /**
   * Asks the user to pay with the phone's wallet. Call it in a click handler. If the user refuses,
   * the error has the code "cancelled".
   */
  requestWalletPayment: (request: WalletRequest): Promise<{ tokenId: string }> =>
    openWallet(settings, request, (session) => ask("/wallet-sessions", session)),

  /** Closes the wallet after the payment. Does nothing if it isn't open. */
  completeWalletPayment: (): Promise<void> => closeWallet("success"),

  /** Closes the wallet after the payment has failed. Does nothing if it isn't open. */
  cancelWalletPayment: (): Promise<void> => closeWallet("fail"),
}

const sleep = (time: number) => new Promise<void>((resolve) => setTimeout(resolve, time))

const http = new Http()
let settings: CardProviderSettings
/** Whether the phone has a wallet. It is only looked for once. */
let wallet: Promise<boolean> | undefined

/** In ms. Some networks block the company of the wallet, and users want to pay by card there. */
const LONGEST_WALLET_SEARCH = 1000

/** In ms. An answer that takes longer counts as lost. */
const LONGEST_WAIT = 10_000

const ask = async <Reply>(path: string, body: object): Promise<Reply> => {
  const { endpoint, publishableKey } = settings
  // The whole address, because `Http` takes the time of replies from its own service.
  const request = http.post<Reply>(endpoint + path, body, {
    headers: { Authorization: `Bearer ${publishableKey}` },
  })
  return (await within(LONGEST_WAIT, request)).data
}

type Outcome =
  | { status: "succeeded" | "processing" }
  /** The cardholder has to confirm the payment on this page of the provider. */
  | { status: "requires_action"; url: string }

const confirm = async (payment: { clientSecret: string; paymentMethodId: string }) => {
  const { clientSecret } = payment
  let outcome = await ask<Outcome>("/confirm", payment).catch(rethrowRefusal)
  if (outcome?.status === "requires_action")
    await askForConfirmation(outcome.url, settings.endpoint, settings.cancelText())
  // Gives up a payment that hasn't been made yet, so that the user can safely start again.
  while (outcome?.status !== "succeeded") {
    outcome = await ask<Outcome>("/conclude", { clientSecret }).catch(rethrowRefusal)
    if (outcome?.status !== "succeeded") await sleep(1000)
  }
}

/** After any other error, the card may have been charged all the same. */
const rethrowRefusal = (error: unknown): undefined => {
  const status = error instanceof HttpError ? error.response?.status : undefined
  if (status && status < 500 && !TRY_LATER.includes(status)) throw error
}

/** The status codes for timeouts and too many requests. */
const TRY_LATER = [408, 429]

type CardProviderSettings = {
  endpoint: string
  publishableKey: string
  merchantId: string
  /** The label of the button that closes the page on which a cardholder confirms a payment. */
  cancelText: () => string
}

/** A card as typed in by the user, or the token that the phone's wallet gave for it. */
export type PaymentParams = {
  card: { number: string; cvc: string; expMonth: number; expYear: number } | { token: string }
  billingDetails?: { name?: string; address?: { country?: string; postalCode?: string } }
}

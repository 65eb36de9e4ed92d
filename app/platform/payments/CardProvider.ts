import { Http } from "../http"

const http = new Http()

/**
 * The company that charges cards. Card numbers go there directly and never to our own service. To
 * change the company, replace this object.
 */
export const CardProvider = {
  configure({ endpoint, publishableKey }: CardProviderSettings): void {
    http.baseURL = endpoint
    http.setAuthorization(`Bearer ${publishableKey}`)
  },

  /** Registers a card. The id stands for the card in all other requests. */
  async createPaymentMethod({ card, billingDetails }: PaymentParams): Promise<{ id: string }> {
    return (await http.post<{ id: string }>("/payment-methods", { ...card, billingDetails })).data
  },

  /** Pays. Repeating the call with the same secret never charges a second time. */
  async confirmPaymentIntent(payment: {
    clientSecret: string
    paymentMethodId: string
    savePaymentMethod?: boolean
  }): Promise<void> {
    await http.post("/confirm", payment)
  },

  /** Allows later charges of the card, for a subscription. */
  async confirmSetupIntent(setup: {
    clientSecret: string
    paymentMethodId: string
  }): Promise<void> {
    await http.post("/confirm", setup)
  },

  /** Whether the phone's wallet can pay. */
  hasWallet(): boolean {
    return false
  },

  /**
   * Asks the user to pay with the phone's wallet. If the user refuses, the error has the code
   * "cancelled" or "purchaseCancelled".
   */
  async requestWalletPayment(_request: WalletRequest): Promise<{ tokenId: string }> {
    throw new Error("The phone has no wallet")
  },

  /** Closes the wallet after the payment. Does nothing if it isn't open. */
  async completeWalletPayment(): Promise<void> {},

  /** Closes the wallet after the payment has failed. Does nothing if it isn't open. */
  async cancelWalletPayment(): Promise<void> {},
}

type CardProviderSettings = { endpoint: string; publishableKey: string; merchantId: string }

/** A card as typed in by the user, or the token that the phone's wallet gave for it. */
export type PaymentParams = {
  card: { number: string; cvc: string; expMonth: number; expYear: number } | { token: string }
  billingDetails?: { name?: string; address?: { country?: string; postalCode?: string } }
}

export type WalletRequest = {
  /** With a point, for example "2.50". */
  amount: string
  currency: string
  /** What is paid for, as the wallet shows it. */
  label: string
}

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
}

type CardProviderSettings = { endpoint: string; publishableKey: string; merchantId: string }

/** A card as typed in by the user, or the token that the phone's wallet gave for it. */
export type PaymentParams = {
  card: { number: string; cvc: string; expMonth: number; expYear: number } | { token: string }
  billingDetails?: { name?: string; address?: { country?: string; postalCode?: string } }
}

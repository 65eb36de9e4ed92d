import { randomBytes } from "node:crypto"
import type { IncomingMessage, ServerResponse } from "node:http"
import { settlePayment } from "./actions/payments.ts"
import { readJson, sendJson } from "./http/exchange.ts"
import { asFields, asText, type Fields } from "./http/fields.ts"
import { badRequest, notFound, Refusal } from "./http/refusal.ts"
import type { Service } from "./service.ts"

/**
 * Simulates the company that charges cards. It has no accounts: the secret of a payment is enough
 * to pay it. It declines card numbers that end in 0002 and accepts all others.
 */
const REQUESTS: Record<string, (service: Service, body: Fields) => unknown> = {
  /** Registers a card by its `number`, or by the `token` of a phone's wallet. */
  "payment-methods": ({ store }, { number, token }) => {
    const digits = asText(number).replace(/\s/g, "")
    if (!asText(token) && !/^\d{12,19}$/.test(digits))
      throw badRequest("Your card number is incorrect.")
    const card = {
      id: `pm_${randomBytes(12).toString("hex")}`,
      last4: digits.slice(-4),
      brand: digits.startsWith("4") ? "visa" : digits.startsWith("5") ? "mastercard" : "unknown",
      isDeclined: digits.endsWith("0002"),
    }
    store.commerce.cards.set(card.id, card)
    return card
  },

  /** Confirms a payment, or the permission to charge a card later. */
  confirm: (service, { clientSecret, paymentMethodId }) => {
    const { payments, cards } = service.store.commerce
    const card = cards.get(asText(paymentMethodId))
    if (!card) throw notFound("Card")
    if (card.isDeclined) throw new Refusal(402, "Your card was declined.")
    const payment = [...payments.values()].find((one) => one.clientSecret === clientSecret)
    if (payment?.state === "OPEN") settlePayment(service, payment)
    else if (!payment && clientSecret !== `${card.setupIntent}_secret`) throw notFound("Payment")
    else if (payment?.state === "FAILED") throw badRequest("This payment was given up")
    return { status: "succeeded" }
  },
}

export const answerCardProvider = async (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  { pathname }: URL,
): Promise<void> => {
  const name = pathname.slice("/card-provider/".length)
  const answer = request.method === "POST" && Object.hasOwn(REQUESTS, name) && REQUESTS[name]
  if (!answer) throw notFound(`${request.method} ${pathname}`)
  sendJson(request, response, 200, answer(service, asFields(await readJson(request))))
}

import { randomBytes } from "node:crypto"
import type { IncomingMessage, ServerResponse } from "node:http"
import { setTimeout as sleep } from "node:timers/promises"
import { settlePayment } from "./actions/payments.ts"
import { TEST_CARDS } from "./control/testCards.ts"
import { readBody, readJson, STORED_ORIGIN, sendJson } from "./http/exchange.ts"
import { asFields, asText, type Fields } from "./http/fields.ts"
import { notFound, Refusal } from "./http/refusal.ts"
import { sendPage } from "./pages.ts"
import type { Service } from "./service.ts"
import type { CardSetup, Payment } from "./store/commerce.ts"

type Answer = (service: Service, body: Fields, request: IncomingMessage) => unknown

/**
 * Simulates the company that charges cards. It has no accounts: the secret of a payment is enough
 * to pay it. `TEST_CARDS` lists the cards that it doesn't simply accept.
 */
const REQUESTS: Record<string, Answer> = {
  /** Registers a card by its `number`, or by the `token` of a phone's wallet. */
  "payment-methods": ({ store }, { number, token }) => {
    const digits = asText(number).replace(/\s/g, "")
    if (!asText(token) && !/^\d{12,19}$/.test(digits))
      throw refuse("Unknown card. Your card number is incorrect.")
    const last4 = (asText(token) || digits).slice(-4)
    const card = {
      id: `pm_${randomBytes(12).toString("hex")}`,
      last4,
      brand: BRANDS[digits[0] ?? ""] ?? "unknown",
      decline: TEST_CARDS[last4]?.decline,
    }
    store.commerce.cards.set(card.id, card)
    return { id: card.id }
  },

  /**
   * Confirms a payment, or the permission to charge a card later. Never charges twice for the same
   * secret.
   */
  confirm: async (service, { clientSecret, paymentMethodId }, { socket }) => {
    const card = service.store.commerce.cards.get(asText(paymentMethodId))
    if (!card) throw notFound("Card")
    const due = findDue(service, clientSecret)
    if (due.state !== "OPEN") return tellOutcome(due)
    if (card.decline) throw refuse(card.decline)
    const { asksForConfirmation, isUnheard, delay, answer } = TEST_CARDS[card.last4] ?? {}
    if (asksForConfirmation) {
      due.confirmationId ??= randomBytes(12).toString("hex")
      const url = `${STORED_ORIGIN}/card-provider/${CONFIRMATIONS}${due.confirmationId}`
      return { status: "requires_action", url }
    }
    if (!isUnheard) {
      due.state = "PROCESSING"
      await sleep(delay)
      settle(service, due)
    }
    if (answer === "lost") socket.destroy()
    if (answer) await new Promise(() => {})
    return tellOutcome(due)
  },

  /**
   * For a client that doesn't know how a payment ended. One that hasn't been made yet is given up,
   * so that it can't be made later.
   */
  conclude: (service, { clientSecret }) => {
    const due = findDue(service, clientSecret)
    if (due.state === "OPEN") due.state = "FAILED"
    return tellOutcome(due)
  },
}

const BRANDS: Record<string, string> = { 3: "amex", 4: "visa", 5: "mastercard", 6: "unionpay" }

type Due = Payment | CardSetup

const findDue = ({ store: { commerce } }: Service, clientSecret: unknown): Due =>
  findWhere(commerce, (due) => due.clientSecret === clientSecret)

const findWhere = (
  { payments, cardSetups }: Service["store"]["commerce"],
  test: (due: Due) => boolean,
): Due => {
  const due = [...payments.values(), ...cardSetups].find(test)
  if (!due) throw notFound("Payment")
  return due
}

const settle = (service: Service, due: Due) => {
  if ("type" in due) return settlePayment(service, due)
  due.state = "PAID"
  due.card.setupIntent = due.id
}

const tellOutcome = ({ state }: Due) => {
  if (state === "FAILED") throw refuse("The payment was not completed. Your card was not charged.")
  return { status: state === "PAID" ? "succeeded" : "processing" }
}

/** Like real providers, adds a reference that users shouldn't see. */
const refuse = (reason: string) =>
  new Refusal(402, `${reason};request ${randomBytes(6).toString("hex")}`)

const CONFIRMATIONS = "confirmations/"

/** The page on which the cardholder confirms a payment. It tells the client when it has finished. */
const answerConfirmation = async (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  id: string,
): Promise<void> => {
  const due = findWhere(service.store.commerce, ({ confirmationId }) => confirmationId === id)
  const form = new URLSearchParams((await readBody(request, 1000)).toString())
  const answer = form.get("answer")
  if (!answer || answer === "wait") {
    const what = "type" in due ? `pay ${describeAmount(due)}` : "allow later payments"
    return sendPage(response, "Your bank", `<p>Do you want to ${what}?${CONFIRMATION_FORM}`)
  }
  if (due.state === "OPEN" && answer === "confirm") settle(service, due)
  else if (due.state === "OPEN") due.state = "FAILED"
  sendPage(response, "Thank you", `<script>parent.postMessage("finished", "*")</script>`)
}

const describeAmount = ({ amount, currency }: Payment) =>
  new Intl.NumberFormat("en", { style: "currency", currency }).format(amount)

const CONFIRMATION_FORM = `<form method="post">
<button name="answer" value="confirm">Confirm</button>
<button name="answer" value="refuse">Refuse</button>
<button name="answer" value="wait">Ask again</button>
</form>`

export const answerCardProvider = async (
  service: Service,
  request: IncomingMessage,
  response: ServerResponse,
  { pathname }: URL,
): Promise<void> => {
  const name = pathname.slice("/card-provider/".length)
  if (name.startsWith(CONFIRMATIONS))
    return answerConfirmation(service, request, response, name.slice(CONFIRMATIONS.length))
  const answer = request.method === "POST" && Object.hasOwn(REQUESTS, name) && REQUESTS[name]
  if (!answer) throw notFound(`${request.method} ${pathname}`)
  const body = asFields(await readJson(request))
  sendJson(request, response, 200, await answer(service, body, request))
}

/** What the card provider does with a card. */
type CardBehaviour = {
  /** Every charge is declined for this reason. */
  decline?: string
  /** The service can't save the card for the user. */
  isUnsaved?: boolean
  /** The cardholder has to confirm each payment on a page of the provider. */
  asksForConfirmation?: boolean
  /** Milliseconds until a payment is made and answered. */
  delay?: number
  /** "lost": the connection closes after the payment; "silent": it stays open without an answer. */
  answer?: "lost" | "silent"
  /** The request doesn't reach the bank, so nothing is charged. */
  isUnheard?: boolean
}

/**
 * Cards for tests and development, by the last four digits of their number: 4000 0000 0000 0002 and
 * so on. Any other valid number is accepted. The same digits at the end of a wallet's token have
 * the same effect. `POST /control/charges` lists what was charged.
 */
export const TEST_CARDS: Record<string, CardBehaviour> = {
  "0002": { decline: "Your card was declined." },
  "0010": { decline: "Your card has insufficient funds. Please use another one." },
  "0028": { decline: "Your card has expired." },
  "0036": { decline: "Your card's security code is incorrect." },
  "0044": { asksForConfirmation: true },
  // Longer than the client waits for an answer.
  "0051": { delay: 12_000 },
  "0069": { answer: "lost" },
  "0077": { answer: "silent" },
  "0085": { answer: "silent", isUnheard: true },
  "0093": { isUnsaved: true },
}

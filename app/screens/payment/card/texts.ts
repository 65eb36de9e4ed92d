/*
 * Pairs each text of the card form with a key and an English wording; `useMethods` calls
 * `texts.creditCard()` for its last entry.
 */
import { text } from "@/foundation"

export const texts = {
  creditCard: text("payment.content.card.title", "Credit card"),
  cardNumber: text("payment.content.card.cardNumber", "Card number"),
  saveCode: text("payment.content.card.saveCode", "Save card"),
  cardError: text("payment.content.error.card", "Invalid card"),
  dateError: text("payment.content.error.date", "Invalid date"),
  cvvError: text("payment.content.error.cvv", "Invalid cvv"),
}

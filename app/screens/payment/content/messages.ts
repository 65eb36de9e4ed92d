/*
 * Holds one text, the title for paying by credit card.
 */
import { text } from "@/foundation"

export const messages = {
  creditCard: text("payment.content.card.title", "Credit card"),
}

/*
 * Pairs a key with the English label for changing the amount.
 */
import { text } from "@/foundation"

export const messages = {
  change: text("payment.header.donate.change", "Change"),
}

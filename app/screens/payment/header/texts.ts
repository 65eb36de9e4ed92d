/*
 * Holds the label of the button that opens the amount field.
 */
import { text } from "@/foundation"

export const texts = {
  change: text("payment.header.donate.change", "Change"),
}

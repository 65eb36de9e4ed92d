/*
 * Defines the title for repeating the account number, with its English wording.
 */
import { text } from "@/foundation"

export const messages = {
  repeatAccountNumber: text("achForm.repeatAccountNumber", "Repeat Account number"),
}

/*
 * Provides the title of the form's second account number field.
 */
import { text } from "@/foundation"

export const texts = {
  repeatAccountNumber: text("achForm.repeatAccountNumber", "Repeat Account number"),
}

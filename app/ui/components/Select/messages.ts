/*
 * Declares the text for a currency under its key.
 */
import { text } from "@/foundation"

export const messages = { currency: text("priceInput.currency", "Currency") }

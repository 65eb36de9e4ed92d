/*
 * Declares the label that `CurrencySelect` reads with `texts.currency()`.
 */
import { text } from "@/foundation"

export const texts = { currency: text("priceInput.currency", "Currency") }

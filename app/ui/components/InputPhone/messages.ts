/*
 * Defines two label texts, each by a key and English words.
 */
import { text } from "@/foundation"

export const messages = {
  countryLabel: text("inputPhone.countryLabel", "Country"),
  phoneNumberLabel: text("inputPhone.phoneNumberLabel", "Phone number"),
}

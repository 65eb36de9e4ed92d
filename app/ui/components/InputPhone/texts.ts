/*
 * Holds the titles and accessibility labels that `InputPhone` reads while rendering.
 */
import { text } from "@/foundation"

export const texts = {
  countryLabel: text("inputPhone.countryLabel", "Country"),
  phoneNumberLabel: text("inputPhone.phoneNumberLabel", "Phone number"),
}

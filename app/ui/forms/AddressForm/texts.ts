/*
 * Holds the field titles of the address form. Each is a function, called while rendering, and the
 * form uses its result both as the visible title and as the accessibility label.
 */
import { text } from "@/foundation"

export const texts = {
  countryLabel: text("addressForm.countryLabel", "Country"),
  houseNumberLabel: text("addressForm.houseNumberLabel", "House number"),
  streetNameLabel: text("addressForm.streetNameLabel", "Street name"),
  apartmentNumberLabel: text(
    "addressForm.appartmentNumberLabel",
    "Apartment/Suite/Room number (optional)",
  ),
  townNameLabel: text("addressForm.townNameLabel", "Name of town"),
  stateNameLabel: text("addressForm.stateNameLabel", "State"),
  zipCodeLabel: text("addressForm.zipCodeLabel", "Zip code"),
}

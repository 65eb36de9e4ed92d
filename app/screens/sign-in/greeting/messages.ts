/*
 * Defines the label of a button for signing up by phone.
 */
import { text } from "@/foundation"

export const messages = {
  buttonPhoneText: text("auth.greeting.buttonPhoneText", "Sign up with phone number"),
}

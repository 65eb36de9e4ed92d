/*
 * Defines the label of the greeting's button when there is no tutorial.
 */
import { text } from "@/foundation"

export const texts = {
  buttonPhoneText: text("auth.greeting.buttonPhoneText", "Sign up with phone number"),
}

/*
 * Supplies the label for signing up with a phone number.
 */
import { text } from "@/foundation"

export const messages = {
  buttonPhoneText: text("authTutorials.baseTutorial.buttonPhoneText", "Sign up with phone number"),
}

/*
 * Supplies the button label for the last page of a tutorial.
 */
import { text } from "@/foundation"

export const texts = {
  buttonPhoneText: text("authTutorials.baseTutorial.buttonPhoneText", "Sign up with phone number"),
}

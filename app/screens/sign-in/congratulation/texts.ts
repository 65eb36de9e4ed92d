/*
 * Holds the texts of the last sign-in screen as functions, which it calls while rendering.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("auth.congratulations.headline", "Congratulations!"),
  message: text(
    "auth.congratulations.message",
    "You have successfully verified your phone number.",
  ),
  buttonActionText: text("auth.congratulations.buttonActionText", "Next"),
}

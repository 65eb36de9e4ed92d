/*
 * Supplies the headline and the button label of the profile step.
 */
import { appText, text } from "@/foundation"

export const texts = {
  headline: appText("settings.profile.headline", "{0}! What's your name?"),
  buttonActionText: text("settings.profile.buttonActionText", "Next"),
}

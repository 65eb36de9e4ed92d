/*
 * Pairs the translation key of the language headline with its English wording.
 */
import { text } from "@/foundation"

export const messages = {
  headline: text("settings.language.headline", "Interface language"),
}

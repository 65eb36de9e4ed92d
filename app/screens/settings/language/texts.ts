/*
 * Supplies the language screen's headline, which also labels its group of choices.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("settings.language.headline", "Interface language"),
}

/*
 * Pairs the headline's text key with its English wording.
 */
import { text } from "@/foundation"

export const messages = {
  headline: text("member.profile.info.headline", "Info"),
}

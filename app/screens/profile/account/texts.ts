/*
 * Provides the headline that `Account` shows above its lines.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("member.profile.info.headline", "Info"),
}

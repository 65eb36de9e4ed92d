/*
 * Holds the labels of the privacy settings, each as a translation key with an English wording.
 */
import { text } from "@/foundation"

export const texts = {
  blockedUsers: text("general.settings.blockedUsers", "Blocked users"),
  oneOnOneAvailability: text("general.settings.oneOnOneAvailability", "Show 1-on-1 to everyone"),
  numberAvailability: text(
    "member.profile.info.numberAvailability",
    "Show phone number to everyone",
  ),
}

/*
 * Holds translatable profile texts, each pairing a lookup key with an English wording;
 * peopleDescription is filled by position, the number followed first, then the followers.
 */
import { text } from "@/foundation"

export const messages = {
  profileLinkError: text(
    "member.profile.member-info.profileLinkError",
    "This must be at least 6 characters",
  ),
  profileLinkMaxError: text(
    "member.profile.member-info.profileLinkMaxError",
    "This must be at less 128 characters",
  ),
  appointment: text("member.profile.member-info.appointment", "My calendar"),
  people: text("member.profile.member-info.people", "People"),
  peopleDescription: text(
    "member.profile.member-info.peopleDescription",
    "{0} Following | {1} Followers",
  ),
}

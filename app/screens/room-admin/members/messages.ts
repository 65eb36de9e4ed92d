/*
 * Pairs the translation keys of the member list with their English wording, where names in braces
 * mark the values to fill in. The same six entries also stand in `texts`.
 */
import { text } from "@/foundation"

export const messages = {
  headline: text("rooms.member-list-header.headline", "Member list"),
  addPeople: text("rooms.member-list-screen.add-people", "Add people to"),
  subscribers: text("rooms.member-list-screen.subscribers", "Subscribers ({count})"),
  followers: text("rooms.member-list-screen.followers", "Followers ({count})"),
  banned: text("rooms.member-list-screen.banned", "Banned ({count})"),
  subscription: text(
    "rooms.member-list-screen.subscriptionDescription",
    "{planName} {amount}/{duration}\nExpires {dateTill}",
  ),
}

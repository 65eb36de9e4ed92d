/*
 * Holds the wording of the member list and of adding members, each as a translation key with its
 * English text. The entries are called when they are needed, and values for the braces are passed
 * along: `texts.subscribers({ count: 2 })` reads "Subscribers (2)" in English.
 */
import { text } from "@/foundation"

/**
 * `SectionTitle` picks `subscribers`, `followers` and `banned` by section name, so these property
 * names have to match `TitledSection`.
 */
export const texts = {
  headline: text("rooms.member-list-header.headline", "Member list"),
  addPeople: text("rooms.member-list-screen.add-people", "Add people to"),
  subscribers: text("rooms.member-list-screen.subscribers", "Subscribers ({count})"),
  followers: text("rooms.member-list-screen.followers", "Followers ({count})"),
  banned: text("rooms.member-list-screen.banned", "Banned ({count})"),
  subscription: text(
    "rooms.member-list-screen.subscriptionDescription",
    "{planName} {amount}/{duration}\nExpires {dateTill}",
  ),

  headlineMultiple: text("rooms.members-add-header.headline", "Add members"),
  headlineSingle: text("rooms.members-add-header.headline-single", "Add member"),
  users: text("rooms.members-add-screen.users-pelno", "Pelno users"),
  phoneContacts: text("rooms.members-add-screen.phone-contacts", "Your contacts"),
  addressBook: text("rooms.members-add-screen.address-book", "Choose from your address book"),
  nobody: text("rooms.members-add-screen.nobody", "Search for a phone number to add somebody"),
  continue: text("rooms.members-add-screen.continue", "Continue"),
  skip: text("rooms.members-add-screen.skip", "Skip"),
}

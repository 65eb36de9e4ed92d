/*
 * Pairs the text keys of the people screens with English wordings. The entries are functions,
 * called where the text is needed, as in `texts.people()`. A `{name}` in a wording is a
 * placeholder, so translations have to keep it, spelled the same.
 */
import { text } from "@/foundation"

export const texts = {
  people: text("general.contacts.headline", "People"),
  emptyPeople: text("general.contacts.emptyPeople", "Persons you follow will appear here"),
  blockedUsers: text("general.settings.blockedUsers", "Blocked users"),
  myFriends: text("discovery.my-friends", "My friends"),
  askToChat: text("people.ask-to-chat", "Do you want to start a chat with {name}?"),
  askToUnblock: text(
    "people.ask-to-unblock",
    "You have blocked {name}. Do you want to write to each other again?",
  ),
  noBlockedUsers: text("people.no-blocked-users", "You haven’t blocked anybody"),
  howToUnblock: text(
    "people.how-to-unblock",
    "To unblock somebody, press the name and start a 1-on-1 chat.",
  ),
  yourFriendsIn: text("discovery.my-friends.your-friends-in", "of your friends in"),
}

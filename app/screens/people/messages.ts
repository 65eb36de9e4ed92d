/*
 * Pairs text keys with English wordings, which `texts.ts` repeats for the same keys, so a change
 * concerns both.
 */
import { text } from "@/foundation"

export const messages = {
  people: text("general.contacts.headline", "People"),
  emptyPeople: text("general.contacts.emptyPeople", "Persons you follow will appear here"),
  blockedUsers: text("general.settings.blockedUsers", "Blocked users"),
  myFriends: text("discovery.my-friends", "My friends"),
  yourFriendsIn: text("discovery.my-friends.your-friends-in", "of your friends in"),
}

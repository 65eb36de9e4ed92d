/*
 * Pairs ids with English wording for the room cards; `members` chooses by `count`, so 1 gives
 * "member" and 3 "members".
 */
import { text } from "@/foundation"

export const messages = {
  members: text(
    "lists.members.horizontal.members",
    "{count, plural, one {member} other {members}}",
  ),
  includingYourFriends: text("discovery.followings", "including your friends"),
  noRooms: text(
    "discovery.categories.no-categories-message",
    "There are no channels for this tag yet. You can create the first one!",
  ),
}

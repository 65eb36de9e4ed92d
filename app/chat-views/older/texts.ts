/*
 * Pairs message keys with English default texts; `members` picks just the noun, so 1 gives
 * "member" and 5 gives "members".
 */
import { text } from "@/foundation"

export const texts = {
  topics: text("lists.members.horizontal.topics", "Topics"),
  members: text(
    "lists.members.horizontal.members",
    "{count, plural, one {member} other {members}}",
  ),
  add: text("lists.members.horizontal.add", "Add"),
  mute: text("list.topic.notification.mute", "Mute this topic"),
  unmute: text("list.topic.notification.unmute", "Unmute this topic"),
}

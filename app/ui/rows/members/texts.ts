/*
 * Labels for the header cells, each with a message key and English default text; the plural picks
 * "member" for 1.
 */
import { text } from "@/foundation"

export const texts = {
  topics: text("lists.members.horizontal.topics", "Topics"),
  members: text(
    "lists.members.horizontal.members",
    "{count, plural, one {member} other {members}}",
  ),
  add: text("lists.members.horizontal.add", "Add"),
}

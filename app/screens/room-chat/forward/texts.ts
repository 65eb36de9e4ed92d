/*
 * Wording for forwarding and moving messages, each with its key; names in braces are values that
 * the caller passes, as in `undeliveredTopics({ topics })`.
 */
import { text } from "@/foundation"

export const texts = {
  headline: text("rooms.room-forward.headline", "Forward to"),
  headlineMove: text("rooms.room-forward.headlineMove", "Move to"),
  moveTo: text("rooms.room-forward.moveTo", "Move to {topic}"),
  comment: text("rooms.room-forward.comment", "Add a comment"),
  undeliveredTopics: text(
    "rooms.room-forward.undeliveredTopics",
    "Can't forward to topics: {topics}",
  ),
  multiMove: text("rooms.room-forward.multiMove", "Moving {count} messages"),
  multiForward: text("rooms.room-forward.multiForward", "Forwarding {count} messages"),
}

/*
 * Builds three notices about closed rooms and locked topics once, at load, each from a key and its
 * English wording.
 */
import { text } from "@/foundation"

export const texts = {
  closedRoom: text(
    "rooms.closedRoom.title",
    "This group/channel was closed by the creator and is no longer accessible",
  ),
  lockTopic: text(
    "rooms.room-chat-search.lockTopic",
    "Admins temporarily disabled discussion in this topic. Only admins can send messages.",
  ),
  unlockTopic: text(
    "rooms.room-chat-search.unlockTopic",
    "Admins resumed discussion in this topic.",
  ),
}

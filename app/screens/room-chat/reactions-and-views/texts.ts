/*
 * Holds the headings and the notices for empty lists, each as a key with its English wording.
 */
import { text } from "@/foundation"

export const texts = {
  reactions: text("rooms.room-message-reactions-screen-header.headline", "Reactions"),
  noReactions: text("rooms.room-message-reactions-screen.empty", "No reactions yet"),
  viewers: text("rooms.room-message-views-screen-header.headline", "Viewers"),
  noViewers: text("rooms.room-message-views-screen.empty", "Nobody has seen this yet"),
}

/*
 * Holds the translatable headlines for reactions and viewers.
 */
import { text } from "@/foundation"

export const messages = {
  reactions: text("rooms.room-message-reactions-screen-header.headline", "Reactions"),
  viewers: text("rooms.room-message-views-screen-header.headline", "Viewers"),
}

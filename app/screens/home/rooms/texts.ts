/*
 * Supplies the caption that CreateRoomButton gets by calling addRoomButton.
 */
import { text } from "@/foundation"

export const texts = {
  addRoomButton: text(
    "rooms.rooms-container.addRoomButton",
    "Create your first community in Pelno",
  ),
}

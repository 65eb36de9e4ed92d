/*
 * Pairs the text key for creating a first room with its wording.
 */
import { text } from "@/foundation"

export const messages = {
  addRoomButton: text(
    "rooms.rooms-container.addRoomButton",
    "Create your first community in Pelno",
  ),
}

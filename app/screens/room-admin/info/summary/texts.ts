/*
 * Pairs translation keys with English texts for the group's name and the length limits of its
 * link.
 */
import { text } from "@/foundation"

export const texts = {
  roomName: text("rooms.room-edit-header.headline", "Group name"),
  roomLinkMinError: text(
    "lists.members.horizontal.roomLinkMinError",
    "This must be at least 6 characters",
  ),
  roomLinkMaxError: text(
    "lists.members.horizontal.roomLinkMaxError",
    "This must not exceed 128 characters",
  ),
}

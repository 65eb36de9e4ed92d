/*
 * Pairs each text of the composer with its translation key and English wording, so that a
 * component picks it by property and the keys stay in one place.
 */
import { text } from "@/foundation"

export const texts = {
  inputPlaceholder: text("rooms.room-chat.inputPlaceholder", "Message"),
  editMessageTitle: text("rooms.room-chat-action-message-dropdown.title", "Edit message"),
  messageDeleted: text(
    "rooms.room-chat.notification.deleted-message",
    "The message you were editing was deleted.",
  ),
  mentionsPlaceholder: text("rooms.room-chat-mentions-dropdown.placeholder", "Notify only"),
  voiceCancel: text("shared.voice-record.cancel", "Slide to cancel"),
  voiceDelete: text("shared.voice-record.delete", "Delete"),
}

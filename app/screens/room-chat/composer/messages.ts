/*
 * Pairs the translation key of each composer text with its English wording, so that components can
 * refer to a property instead.
 */
import { text } from "@/foundation"

export const messages = {
  inputPlaceholder: text("rooms.room-chat.inputPlaceholder", "Message"),
  editMessageTitle: text("rooms.room-chat-action-message-dropdown.title", "Edit message"),
  mentionsPlaceholder: text("rooms.room-chat-mentions-dropdown.placeholder", "Notify only"),
  voiceCancel: text("shared.voice-record.cancel", "Slide to cancel"),
  voiceDelete: text("shared.voice-record.delete", "Delete"),
}

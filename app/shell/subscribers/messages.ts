/*
 * Holds the texts for an account that is open in another tab and for storage that fails. Each
 * entry is called to get its text, as in `messages.otherTabTitle()`.
 */
import { text } from "@/foundation"

export const messages = {
  otherTabTitle: text("shared.other-tab.title", "Open in another tab"),
  otherTabText: text("shared.other-tab.text", "Your account can be open in one tab at a time."),
  openHere: text("shared.other-tab.button", "Use here"),
  storageFailureTitle: text("shared.storage-failure.title", "Messages can't be saved"),
  storageFailureText: text(
    "shared.storage-failure.text",
    "This device has no space left, or refuses to save. What is new will be lost when you close the app. Please free some space.",
  ),
}

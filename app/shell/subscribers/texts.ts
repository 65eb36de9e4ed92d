/*
 * Holds the title and text for storage that fails, with the same keys and defaults as in
 * `messages`.
 */
import { text } from "@/foundation"

export const texts = {
  storageFailureTitle: text("shared.storage-failure.title", "Messages can't be saved"),
  storageFailureText: text(
    "shared.storage-failure.text",
    "This device has no space left, or refuses to save. What is new will be lost when you close the app. Please free some space.",
  ),
}

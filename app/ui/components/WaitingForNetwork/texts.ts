/*
 * Supplies the text that `WaitingForNetwork` shows, with its English default.
 */
import { text } from "@/foundation"

export const texts = {
  title: text("shared.waiting-for-network.title", "Waiting for network"),
}

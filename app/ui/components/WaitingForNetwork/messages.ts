/*
 * Defines one text by its id and its English default.
 */
import { text } from "@/foundation"

export const messages = {
  title: text("shared.waiting-for-network.title", "Waiting for network"),
}

/*
 * Pairs message keys with their English wording, where `{type}` is a placeholder.
 */
import { text } from "@/foundation"

export const messages = {
  headline: text("rooms.room-info.headline-group", "{type} info"),
  emptyWarn: text("rooms.room-info.screen.empty-warn", "There is no particular room"),
}

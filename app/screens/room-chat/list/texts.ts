/*
 * Holds the search result titles; `count` chooses between singular and plural.
 */
import { text } from "@/foundation"

export const texts = {
  noSearchResults: text("rooms.room-chat-no-search.title", "No results"),
  searchResults: text(
    "rooms.room-chat-search.title",
    "{count, plural, one {Result} other {Results}}",
  ),
}

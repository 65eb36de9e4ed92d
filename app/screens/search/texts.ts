/*
 * Holds the wording of the search screen. The entries are called as functions when something is
 * rendered or asked, and values such as count and name fill the places in braces.
 */
import { text } from "@/foundation"

/**
 * The counts cover the full result, not the rows in view: with 25 messages the title says 25 while
 * ten are listed.
 */
export const texts = {
  groupsAndTopics: text("rooms.rooms-search.section-groups-topics", "Groups and Topics ({count})"),
  contacts: text("rooms.rooms-search.section-contacts", "Contacts ({count})"),
  messages: text("rooms.rooms-search.section-messages", "Messages ({count})"),
  hint: text("rooms.rooms-search.before", "Search for groups, topics, people and messages"),
  recent: text("rooms.rooms-search.search-history.recent", "Recent"),
  clearAll: text("rooms.rooms-search.search-history.clearButton", "Clear all"),
  historyTitle: text("rooms.rooms-search.search-history-alert.title", "Search History"),
  removeText: text(
    "rooms.rooms-search.search-history-alert.text",
    'Are you sure you want to remove "{name}" from search history',
  ),
  removeAll: text(
    "rooms.rooms-search.search-history-alert-remove-all.text",
    "Are you sure you want to remove all search history?",
  ),
  cancel: text("rooms.rooms-search.search-history-alert.cancel", "Cancel"),
  remove: text("rooms.rooms-search.search-history-alert.remove", "Remove"),
}

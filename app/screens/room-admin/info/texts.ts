/*
 * Pairs translation keys with English texts for the room info screen: its headline, switches,
 * category and the warning for a missing room.
 */
import { text } from "@/foundation"

/**
 * `{type}` in the headline is a placeholder, so translations have to keep it. The publicity texts
 * have separate entries for groups and channels instead.
 */
export const texts = {
  headline: text("rooms.room-info.headline-group", "{type} info"),
  emptyWarn: text("rooms.room-info.screen.empty-warn", "There is no particular room"),
  notifications: text("rooms.room-info-content.notifications", "Mute notifications"),
  topicsRestrictions: text(
    "rooms.room-info-content.topicsRestrictions",
    "Only admins can create topics",
  ),
  groupPublicity: text("rooms.room-info-content.groupPublicity", "Show Group in my profile"),
  channelPublicity: text("rooms.room-info-content.channelPublicity", "Show Channel in my profile"),
  subscriptionManagement: text(
    "rooms.room-info-content.subscriptionManagement",
    "Subscription Management",
  ),
  category: text("rooms.room-add-screen.category", "Category"),
  chooseCategory: text("rooms.room-add-screen.choose-category", "Choose a category for your group"),
}

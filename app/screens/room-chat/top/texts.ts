/*
 * Collects the texts of the chat's bars, their menus and the pinned message. Each entry joins a
 * translation key with an English text and is a function, so callers ask for the text when they
 * need it, as in `texts.rooms()`. Placeholders in braces are filled from the argument: with the
 * English text here, `commentsHeader({ count: 3 })` gives "Comments (3)".
 */
import { text } from "@/foundation"

/**
 * `groups` yields the noun without the number: in English a `count` of 1 gives "group", while 0 or
 * 2 give "groups".
 */
export const texts = {
  pinnedMessage: text("rooms.room-chat.pinned-message", "Pinned message"),
  unpinMessagePopupTitle: text("rooms.room-chat-action-unpin-popup.title", "Unpin message"),
  unpinMessagePopupText: text(
    "rooms.room-chat-action-unpin-popup.text",
    "Do you want to unpin this message?",
  ),
  unpinMessagePopupConfirm: text("rooms.room-chat-action-unpin-popup.confirm", "Unpin"),
  subscribeTo: text("rooms.room-chat-top-bar.subscribeTo", "Subscribe"),
  subscriptionDescriptionDisabled: text(
    "rooms.room-chat-top-bar.subscriptionDescriptionDisabled",
    "The Creator is working on Subscription content. Please wait!",
  ),
  leaveComment: text("rooms.room-chat-comment-top-bar.leaveComment", "Leave a comment"),
  commentsHeader: text("rooms.room-chat-comment-top-bar.commentsHeader", "Comments ({count})"),
  addMembers: text("rooms.members-add-header.headline", "Add members"),

  rooms: text("general.rooms-header.headline", "My groups"),
  groups: text("rooms.room-chat-rooms.groups", "{count, plural, one {group} other {groups}}"),

  seeAllTopics: text("rooms.room-chat-topics.seeAllTopics", "Topic list"),
  createTopic: text("rooms.room-chat-topics.create-topic", "Create a topic"),
  muteTopic: text("notification.muteTopic", "Mute Topic"),
  unmuteTopic: text("notification.unmuteTopic", "Unmute Topic"),
  lockTopic: text("notification.lockTopic", "Admin posting only"),
  unlockTopic: text("notification.unlockTopic", "Free posting"),
  unfollowTopic: text("rooms.room-topic-menu.unfollowTopic", "Unfollow Topic"),
  deleteTopic: text("rooms.room-topic-menu.deleteTopic", "Delete topic"),
}

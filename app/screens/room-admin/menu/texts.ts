/*
 * Pairs translation keys with English wording for the actions of a room's menu. `text` returns a
 * function, so an entry is called to get its string. Info and muting have separate entries for
 * groups and channels, so the caller has to choose by room type.
 */
import { text } from "@/foundation"

export const texts = {
  actionShareLink: text("rooms.room-chat-header.share-link", "Share Link"),
  actionInfoGroup: text("rooms.room-chat-header.group-info", "Group info"),
  actionInfoChannel: text("rooms.room-chat-header.channel-info", "Channel info"),
  actionMuteGroup: text("rooms.room-chat-header.action-mute-group", "Mute group"),
  actionUnmuteGroup: text("rooms.room-chat-header.action-unmute-group", "Unmute group"),
  actionMuteChannel: text("rooms.room-chat-header.action-mute-channel", "Mute channel"),
  actionUnmuteChannel: text("rooms.room-chat-header.action-unmute-channel", "Unmute channel"),
  actionTopicList: text("rooms.room-chat-header.actionTopicList", "Topic list"),
  actionMemberList: text("rooms.room-chat-header.actionMemberList", "Member list"),
  actionSearchGroup: text("rooms.room-chat-header.actionSearchGroup", "Search Group"),
}

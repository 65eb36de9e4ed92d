/*
 * Holds the wording of both wizard steps, each text as a key with its English default. The entries
 * are functions that the steps call while rendering, as in `texts.continue()`. Some serve more
 * than one purpose, so a new wording can show up in several places.
 */
import { text } from "@/foundation"

/**
 * `typeHeadline` is both the title of the first step and the spoken label of its radio group, and
 * `create` names the button on the screen for choosing people. The placeholders double as
 * accessibility labels, by which the browser test finds the name fields. The descriptions of open
 * and closed rooms appear only for groups and channels that aren't official, so they needn't cover
 * direct chats or offices.
 */
export const texts = {
  typeHeadline: text("rooms.room-add-screen.headline-type", "Create"),
  infoGroupHeadline: text("rooms.room-add-screen.headline-group-info", "Group info"),
  infoChannelHeadline: text("rooms.room-add-screen.headline-channel-info", "Channel info"),
  officialOfficeType: text(
    "rooms.room-add-screen.headline-official-office",
    "Create an Official Office",
  ),
  officialOfficeTypeDescription: text(
    "rooms.room-add-screen.headline-official-office-description",
    "A closed group for your practice, which is marked as official",
  ),
  groupType: text("rooms.room-add-screen.headline-group", "Create a Group"),
  groupTypeDescription: text(
    "rooms.room-add-screen.headline-group-description",
    "Groups are communities where everyone can send messages, create topics, and invite others.",
  ),
  channelType: text("rooms.room-add-screen.headline-channel", "Create a Channel"),
  channelTypeDescription: text(
    "rooms.room-add-screen.headline-channel-description",
    "Channels are communities where only admins can send messages and create topics. Channels are perfect for public and private broadcasting.",
  ),
  directType: text("rooms.room-add-screen.headline-direct", "1-on-1"),
  directTypeDescription: text(
    "rooms.room-add-screen.headline-direct-description",
    "Private chat between you and another person",
  ),
  openedRoom: text("rooms.room-add-screen.radio-open", "Open"),
  openedRoomDescription: text(
    "rooms.room-add-screen.radio-open-description",
    "In open groups and channels, anyone can become a new member",
  ),
  closedRoom: text("rooms.room-add-screen.radio-closed", "Closed"),
  closedRoomDescription: text(
    "rooms.room-add-screen.radio-closed-description",
    "In closed groups and channels, only admins can invite new users and only those who were invited can join.",
  ),
  groupPlaceholder: text("rooms.room-add-screen.group-placeholder", "Enter Group name"),
  channelPlaceholder: text("rooms.room-add-screen.channel-placeholder", "Enter Channel name"),
  description: text("rooms.room-add-screen.room-description", "Description"),
  continue: text("rooms.room-add-screen.continue", "Continue"),
  create: text("rooms.room-add-screen.create", "Create"),
}

/*
 * Builds the texts for inviting people to the application, rooms, topics and private
 * conversations, both short labels and whole messages to share. Labels are made with `text`, and
 * messages that mention the application with `appText`, which supplies {0} and {1} itself.
 * Messages about a topic also pass through `topicText`, which settles the topic's name before the
 * text is put together.
 */
import { appText } from "./appText"
import { text, type Value } from "./text"

/**
 * `topicText` goes around `appText` because it wraps a finished entry and hands the other values
 * on to it. It can be used here, above its declaration, since function declarations are hoisted; a
 * `const` arrow function in its place would throw while the module loads. The QR messages have no
 * {link}, unlike their counterparts for sharing. Translations are found by id, not by key:
 * `topicGroupShareMessage` has the id "invitation.group-topic.share-message".
 */
export const invitation = {
  app: appText("invitation.app", "Invite to {0}"),
  appShareMessage: appText(
    "invitation.app.share-message",
    "Your friend {userName} invites you to download {0}, {1} {link}",
  ),
  room: text("invitation.room", "Invite to group via link"),
  topic: text("invitation.topic", "Invite to topic via link"),
  channel: text("invitation.channel", "Invite to channel via link"),
  topicShareMessage: topicText(
    appText(
      "invitation.topic.share-message",
      "Your friend {userName} invites you to a topic {topicName} in {roomName} in {0}, {1} {link}",
    ),
  ),
  groupShareMessage: appText(
    "invitation.group.share-message",
    "{title} {userName} invites you to join a group {roomName} in {0}, {1} - {link}",
  ),
  groupQRShareMessage: appText(
    "invitation.group.qr-share-message",
    "{title} {userName} invites you to join a group {roomName} in {0}, {1}",
  ),
  channelShareMessage: appText(
    "invitation.channel.share-message",
    "{title} {userName} invites you to join a channel {roomName} in {0}, {1} - {link}",
  ),
  channelQRShareMessage: appText(
    "invitation.channel.qr-share-message",
    "{title} {userName} invites you to join a channel {roomName} in {0}, {1}",
  ),
  topicGroupShareMessage: topicText(
    appText(
      "invitation.group-topic.share-message",
      "{title} {userName} invites you to join topic {topicName} in a group {roomName} in {0}, {1} {link}",
    ),
  ),
  topicChannelShareMessage: topicText(
    appText(
      "invitation.channel-topic.share-message",
      "{title} {userName} invites you to join topic {topicName} in a channel {roomName} in {0}, {1} {link}",
    ),
  ),
  direct: text("invitation.direct", "Personal Link"),
  directShareMessage: appText(
    "invitation.direct.share-message",
    "Your friend {title} {userName} invites you to a private conversation in {0}, {1} {link}",
  ),
  directQRShareMessage: appText(
    "invitation.direct.qr-share-message",
    "Your friend {title} {userName} invites you to a private conversation in {0}, {1}",
  ),
  directNewUserShareMessage: appText(
    "invitation.direct-new-user.share-message",
    "{title} {userName} sent you a message in {0}, {1} Follow the link {link} to install the app and read the message!",
  ),
  profileShareMessage: appText(
    "invitation.profile.share-message",
    "Your friend {title} {userName} shares own profile with you in {0}, {1} {link}",
  ),
  inviteToGroup: text("invitation.inviteToGroup", "{userName} invites you to the group"),
  inviteToChannel: text("invitation.inviteToChannel", "{userName} invites you to the channel"),
  inviteViaQRCode: text("invitation.inviteViaQRCode", "Invite via QR Code"),
}

/** Rooms open with a topic that has no name of its own. Invitations call it "General". */
function topicText<Given extends { topicName: Value }>(entry: (values: Given) => string) {
  // The name is set after the spread, so that it replaces a null or missing `topicName`. Without a
  // name, "Ann" inviting to "Cooks" yields "topic General in a group Cooks"; with "Soup" the text
  // says "topic Soup". An empty string counts as a name, because `??` replaces only null and
  // undefined. The cast is needed since the compiler can't prove that the rebuilt object is the
  // generic `Given`.
  return (values: Omit<Given, "topicName"> & { topicName?: string | null }) =>
    entry({ ...values, topicName: values.topicName ?? "General" } as unknown as Given)
}

/*
 * Holds the wording that message rows show, each entry pairing a translation key with its English
 * text. The counted entries use ICU plural syntax, in which # stands for the number.
 */
import { text } from "@/foundation"

/**
 * The entries for pictures, videos and reactions need a count: with pictures, a count of 1 gives
 * "1 picture", while 0 or 3 gives "0 pictures" or "3 pictures". A translation has to keep the name
 * count, or the number is lost.
 */
export const texts = {
  pictures: text("message.name.pictures", "{count, plural, one {# picture} other {# pictures}}"),
  videos: text("message.name.videos", "{count, plural, one {# video} other {# videos}}"),
  reactions: text(
    "message.name.reactions",
    "{count, plural, one {# reaction} other {# reactions}}",
  ),
  forwarded: text("message.forwarded.message", "Forwarded message"),
  forwardedMedia: text("message.forwarded.media", "Forwarded media attachment"),
  forwardedVoice: text("message.forwarded.voice", "Forwarded voice message"),
  profile: text("message.profile", "Profile"),
  commentsBtnTitle: text("verticalListItemReactions.commentsBtnTitle", "Comment"),
  viewers: text("rooms.room-message-views-screen-header.headline", "Viewers"),
  donationBtnTitle: text("payment.button.tips", "Tips"),
  topicDeleted: text("sending.failure.topicDeleted", "The topic was deleted."),
  fileNotUploaded: text("sending.failure.fileNotUploaded", "A file couldn’t be uploaded."),
  noTopic: text("sending.failure.noTopic", "The message has no topic."),
  noAnswer: text("sending.failure.noAnswer", "The service didn’t answer."),
  outdated: text("sending.failure.outdated", "There was no connection for a day."),
}

/*
 * Pairs keys for translation with English wordings for message rows: button titles, the headline
 * for viewers, and the sentences that tell why a message wasn't sent, whose keys share the prefix
 * `sending.failure`.
 */
import { text } from "@/foundation"

export const messages = {
  commentsBtnTitle: text("verticalListItemReactions.commentsBtnTitle", "Comment"),
  viewers: text("rooms.room-message-views-screen-header.headline", "Viewers"),
  donationBtnTitle: text("payment.button.tips", "Tips"),
  topicDeleted: text("sending.failure.topicDeleted", "The topic was deleted."),
  fileNotUploaded: text("sending.failure.fileNotUploaded", "A file couldn’t be uploaded."),
  noTopic: text("sending.failure.noTopic", "The message has no topic."),
  noAnswer: text("sending.failure.noAnswer", "The service didn’t answer."),
  outdated: text("sending.failure.outdated", "There was no connection for a day."),
}

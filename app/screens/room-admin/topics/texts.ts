/*
 * Wording for the topic screens, with an English default after each key. The default isn't
 * necessarily what English viewers see: the browser test looks for `#New topic`, while `newTopic`
 * has NewTopic here.
 */
import { text } from "@/foundation"

export const texts = {
  addTopic: text("rooms.room-add-topic-header.new-topic", "Add new topic"),
  next: text("rooms.room-add-topic-screen.next", "Next"),
  nameHint: text("rooms.room-add-topic-screen.description", "No special characters, please"),
  newTopic: text("rooms.room-topics.new-topic", "NewTopic"),
  newTopicHint: text("rooms.room-topics.new-message", "A new topic will be added"),
  unfollowedTopics: text("rooms.room-topics.unfollowed-topics", "Unfollowed topics"),
  allFollowed: text("rooms.room-topics.no-unfollowed-topics", "You follow all topics"),
  noneDeleted: text("rooms.room-topics.no-deleted-topics", "No deleted topics"),
  deletedTopics: text("rooms.room-topics.deleted-topics", "Deleted topics"),
}

import { canCreateTopic, canWrite, type InTopic } from "@/data/permissions"
import type { Topic } from "@/data/protocol"
import { findHashtags, getTopicIdByName, TopicType, topicState } from "@/foundation"

/** Where a message goes. */
export type TopicChoice = {
  /** If a topic has to be created for the message, this is the one in which it was written. */
  topicId: string
  /** The name of the topic that has to be created. */
  newTopicName?: string
  /** Set if the viewer can't write in the topic that the text names. */
  obstacle?: { topicName: string; reason: "paused" | "unfollowed" }
}

/**
 * Chooses the topic of a message that is written in `chat.topic`: the one that the first hashtag of
 * the text names. The composer uses this for its notice and again when the user presses send, so
 * that the message goes where the notice has said.
 *
 * @param topics the topics of the room, including those that the viewer doesn't see
 */
export const chooseTopic = (
  text: string | undefined,
  chat: InTopic,
  topics: readonly Topic[],
): TopicChoice => {
  const here = { topicId: chat.topic.id }
  // All comments on a message stay together.
  if (!text || chat.topic.type === TopicType.Comment) return here
  const existing = topics.filter(
    ({ type, state }) => type === TopicType.Standard && state !== topicState.DELETED,
  )
  for (const { name, topic } of findHashtags(text, existing)) {
    if (topic) return { topicId: topic.id, obstacle: findObstacle(chat, topic) }
    // If the viewer can't create topics, an unknown hashtag is ordinary text.
    if (canCreateTopic(chat) && !isView(name)) return { ...here, newTopicName: name }
  }
  return here
}

const findObstacle = (chat: InTopic, topic: Topic): TopicChoice["obstacle"] => {
  const topicName = topic.name
  if (topic.unfollowed) return { topicName, reason: "unfollowed" }
  return canWrite({ ...chat, topic }) ? undefined : { topicName, reason: "paused" }
}

/** "All Events" and the shop are shown like topics, but can't contain messages. */
const isView = (name: string): boolean => getTopicIdByName({ topics: [], name }) !== null

import type { TopicChoice } from "@/data/services"
import { MAX_MESSAGE_CONTENT_LENGTH, SERVICE_TOPIC_IDS } from "@/foundation"

/**
 * What the send button does. "askForTopic": the chat shows all topics of the room, so the viewer
 * has to add a hashtag that names the topic of the message. "refuse": the viewer can't write in that
 * topic, as the composer already says.
 */
type SendStep = "tooLong" | "edit" | "refuse" | "askForTopic" | "send"

export const chooseSendStep = ({
  text,
  isEditing,
  target,
}: {
  text: string
  isEditing: boolean
  target: TopicChoice
}): SendStep => {
  if (text.trim().length > MAX_MESSAGE_CONTENT_LENGTH) return "tooLong"
  if (isEditing) return "edit"
  if (target.obstacle) return "refuse"
  return needsTopic(target) ? "askForTopic" : "send"
}

/** Whether the text still has to name a topic, because none is open. */
export const needsTopic = ({ topicId, newTopicName }: TopicChoice): boolean =>
  SERVICE_TOPIC_IDS.includes(topicId) && !newTopicName

export const countHashtags = (text: string): number => text.match(/(^|\s)#/g)?.length ?? 0

import { MAX_MESSAGE_CONTENT_LENGTH } from "@/foundation"

/**
 * What the send button does. "askForTopic": the chat shows all topics of the room, so the viewer
 * has to add a hashtag that names the topic of the message.
 */
export type SendStep = "tooLong" | "edit" | "askForTopic" | "send"

export const chooseSendStep = ({
  text,
  isEditing,
  isTopicRequired,
}: {
  text: string
  isEditing: boolean
  isTopicRequired: boolean
}): SendStep => {
  if (text.trim().length > MAX_MESSAGE_CONTENT_LENGTH) return "tooLong"
  if (isEditing) return "edit"
  return isTopicRequired ? "askForTopic" : "send"
}

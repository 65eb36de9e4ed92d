import { MAX_MESSAGE_CONTENT_LENGTH } from "@/foundation"

/**
 * What a press on the send button leads to. "askForTopic": the viewer looks at a whole room, and has
 * to say by a hashtag where the message goes.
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

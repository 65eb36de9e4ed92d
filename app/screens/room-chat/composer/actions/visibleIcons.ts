/*
 * Decides which buttons the composer shows, from the topic, the right to sell and the mode.
 */
import { type ActionIcon, icons } from "@/chat-views"
import { canSell, type InTopic } from "@/data/permissions"
import { SERVICE_TOPIC_IDS, TopicType } from "@/foundation"

export const getVisibleIcons = (
  chat: InTopic,
  { isEditing, isFullHeight }: { isEditing: boolean; isFullHeight: boolean },
): ActionIcon[] => {
  const { topic } = chat
  // The `Record` makes the compiler demand a rule for a new icon.
  const isVisible: Record<ActionIcon, boolean> = {
    "hashtag-square": topic.type !== TopicType.Comment,
    at: true,
    clip: !isEditing,
    "paid-variant": canSell(chat) && !SERVICE_TOPIC_IDS.includes(topic.id) && !isFullHeight,
  }
  // Filtering keeps the order of `icons`, whatever the order above.
  return icons.filter((icon) => isVisible[icon])
}

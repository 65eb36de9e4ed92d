import { type ActionIcon, icons } from "@/chat-views"
import type { Room } from "@/data/protocol"
import { isHIX, isPayPost, SERVICE_TOPIC_IDS, TopicType } from "@/foundation"
import type { ComposerTopic } from "../types"

export const getVisibleIcons = ({
  room,
  topic,
  isAdmin,
  isEditing,
  isFullHeight,
}: {
  room: Pick<Room, "paymentRule">
  topic: ComposerTopic
  isAdmin: boolean
  isEditing: boolean
  isFullHeight: boolean
}): ActionIcon[] => {
  const canSell =
    (isAdmin || isHIX) &&
    isPayPost(room.paymentRule) &&
    !SERVICE_TOPIC_IDS.includes(topic.id) &&
    !isFullHeight
  const isVisible: Record<ActionIcon, boolean> = {
    "hashtag-square": topic.type !== TopicType.Comment,
    at: true,
    clip: !isEditing,
    "paid-variant": canSell,
  }
  return icons.filter((icon) => isVisible[icon])
}

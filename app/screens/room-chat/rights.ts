import type { Room, Topic } from "@/data/protocol"
import {
  ENABLE_MONETIZATION,
  InactiveTopicType,
  RoomType,
  SHOP_TOPIC_ID,
  TopicType,
} from "@/foundation"

export type RoomRights = {
  /** Runs the room: an admin or an assistant. Its creator is one only if the room says so. */
  isCreatorOrAdmin: boolean
  /** Id of the creator on whose behalf the viewer acts, as an assistant. */
  assistantFor?: string
  /** New messages can be written in this topic. */
  canWriteMessage: boolean
  /** Messages can be answered, reacted to and so on. */
  isActionsAvailable: boolean
  /** The room can be given money. */
  canDonate: boolean
  /** What stands below the messages. */
  footer: Footer
}

export type Footer =
  | "composer"
  /** For who looks into a room without being a member. */
  | "join"
  | "joinToComment"
  /** For a topic that the viewer has left, or that was deleted. */
  | "follow"
  | "restore"
  /** Nothing: for now, only those who run the room write in this topic. */
  | "locked"
  /** Nothing: the topic is there to be read, or searched. */
  | "readOnly"

/** All that a person may do in a topic of a room. */
export const getRoomRights = (
  room: RoomFacts,
  topic: TopicFacts,
  viewerId: string,
  { inactiveMode, isCommentsMode = false, isSearching = false }: ShownAs = {},
): RoomRights => {
  const isAnnounced = room.type === RoomType.NOTIFICATION_CHANNEL
  const isAssistant = room.assistants.includes(viewerId)
  const isCreatorOrAdmin = !isAnnounced && (isAssistant || room.admins.includes(viewerId))
  const isShop = topic.id === SHOP_TOPIC_ID
  const isForAll = !isAnnounced && room.type !== RoomType.CHANNEL
  const canWrite = !isShop && (isForAll || isCreatorOrAdmin || topic.type === TopicType.Comment)
  const isOpen = !topic.isLocked || isCreatorOrAdmin

  const chooseFooter = (): Footer => {
    if (room.isPeeked) return isCommentsMode ? "joinToComment" : "join"
    if (inactiveMode) return inactiveMode === InactiveTopicType.UNFOLLOWED ? "follow" : "restore"
    if (isSearching || !canWrite) return "readOnly"
    return isOpen ? "composer" : "locked"
  }
  return {
    isCreatorOrAdmin,
    assistantFor: isAssistant ? room.creatorId : undefined,
    canWriteMessage: canWrite && isOpen,
    isActionsAvailable: !room.isPeeked && !inactiveMode && !isAnnounced && !isShop,
    canDonate:
      ENABLE_MONETIZATION &&
      room.donationsOn &&
      room.creatorId !== viewerId &&
      !room.isPeeked &&
      !isAnnounced,
    footer: chooseFooter(),
  }
}

type RoomFacts = Pick<
  Room,
  "type" | "creatorId" | "admins" | "assistants" | "isPeeked" | "donationsOn"
>

/** The topics that stand for a whole room have nothing but an id. */
type TopicFacts = Pick<Topic, "id"> & Partial<Pick<Topic, "type" | "isLocked">>

type ShownAs = {
  inactiveMode?: InactiveTopicType
  /** The chat shows the comments on a message. */
  isCommentsMode?: boolean
  isSearching?: boolean
}

import { canWrite, type InTopic } from "@/data/permissions"
import { InactiveTopicType, RoomType, SHOP_TOPIC_ID } from "@/foundation"

/** What the viewer may do in a chat, given the permissions and the mode in which it is shown. */
export type ChatRights = {
  canWrite: boolean
  /** Messages can be answered, reacted to and so on. */
  isActionsAvailable: boolean
  footer: Footer
}

/** What is shown below the messages. */
type Footer =
  | "composer"
  /** For viewers who preview the room without being members. */
  | "join"
  | "joinToComment"
  /** For a topic that the viewer has left, or that was deleted. */
  | "follow"
  | "restore"
  /** Nothing, because the viewer can't write here or is searching. */
  | "none"

export const getChatRights = (chat: InTopic & Mode): ChatRights => {
  const { room, topic, inactiveMode } = chat
  const mayWrite = canWrite(chat)
  return {
    canWrite: mayWrite,
    isActionsAvailable:
      !room.isPeeked &&
      !inactiveMode &&
      room.type !== RoomType.NOTIFICATION_CHANNEL &&
      topic.id !== SHOP_TOPIC_ID,
    footer: chooseFooter(chat, mayWrite),
  }
}

const chooseFooter = (chat: InTopic & Mode, mayWrite: boolean): Footer => {
  const { room, inactiveMode, isCommentsMode, isSearching } = chat
  if (room.isPeeked) return isCommentsMode ? "joinToComment" : "join"
  if (inactiveMode) return inactiveMode === InactiveTopicType.UNFOLLOWED ? "follow" : "restore"
  return mayWrite && !isSearching ? "composer" : "none"
}

type Mode = {
  inactiveMode?: InactiveTopicType
  isCommentsMode: boolean
  isSearching: boolean
}

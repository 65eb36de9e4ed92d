import { canCreateTopic, canMention, type InTopic } from "@/data/permissions"
import type { Room } from "@/data/protocol"
import { RoomSize, TopicType } from "@/foundation"

/** Returns whether a hashtag can't create a topic. In comments it never can. */
export const isAddTopicRestricted = (chat: InTopic): boolean =>
  chat.topic.type === TopicType.Comment || !canCreateTopic(chat)

/** Returns the ids of the people whom a message can mention. */
export const getMentionCandidates = (
  chat: InTopic & { room: Pick<Room, "members"> },
): readonly string[] => {
  const { room } = chat
  if (!canMention(chat)) return []
  return room.size === RoomSize.LARGE ? [...room.admins, room.creatorId] : room.members
}

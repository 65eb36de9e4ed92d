import type { Room, User } from "@/data/protocol"
import { RoomSize, RoomType, TopicType } from "@/foundation"
import type { ComposerTopic } from "./types"

type Viewer = Pick<User, "id"> | undefined

export const isRoomAdmin = (room: Pick<Room, "admins" | "creatorId">, viewer: Viewer): boolean =>
  viewer !== undefined && (room.admins.includes(viewer.id) || room.creatorId === viewer.id)

/** Whether a hashtag can't create a topic: comments belong to their message. */
export const isAddTopicRestricted = (
  room: Pick<Room, "admins" | "creatorId" | "isTopicCreationRestricted">,
  topic: ComposerTopic,
  viewer: Viewer,
): boolean =>
  (room.isTopicCreationRestricted && !isRoomAdmin(room, viewer)) || topic.type === TopicType.Comment

/** Ids of those whom a message can mention. */
export const getMentionCandidates = (
  room: Pick<Room, "type" | "size" | "admins" | "creatorId" | "members">,
  isAdmin: boolean,
): readonly string[] => {
  if (room.type === RoomType.CHANNEL && !isAdmin) return []
  return room.size === RoomSize.LARGE ? [...room.admins, room.creatorId] : room.members
}

import type { Room, Topic } from "@/data/protocol"
import { getTopicDisplayName, RoomType, TopicType } from "@/foundation"

/** A room with those of its topics that the messages can go to. */
export type Target<OneRoom = Room, OneTopic = Topic> = {
  room: OneRoom
  topics: readonly OneTopic[]
}

/** With the names as they are searched for, so that a key in the search needs no more than them. */
export type Candidate<OneRoom = Room, OneTopic = Topic> = {
  room: OneRoom
  name: string
  topics: readonly { topic: OneTopic; name: string }[]
}

type RoomValues = Pick<Room, "id" | "name" | "type" | "creatorId" | "admins" | "banned">
type TopicValues = Pick<Topic, "id" | "name" | "roomId" | "type" | "isLocked">

/**
 * Where the viewer may write, in the order of the rooms and topics. Within a room, messages can also
 * move to a topic that is still to be created, so that room is always there.
 */
export const findCandidates = <OneRoom extends RoomValues, OneTopic extends TopicValues>({
  rooms,
  topics,
  viewerId = "",
  sourceTopicId,
  isMoveToTopic = false,
}: {
  rooms: readonly OneRoom[]
  /** Of all the rooms. */
  topics: readonly OneTopic[]
  viewerId?: string
  /** Where the first message stands now. */
  sourceTopicId?: string | null
  isMoveToTopic?: boolean
}): Candidate<OneRoom, OneTopic>[] => {
  const topicsByRoom = new Map<string, OneTopic[]>(rooms.map(({ id }) => [id, []]))
  for (const topic of topics) topicsByRoom.get(topic.roomId)?.push(topic)
  return rooms.flatMap((room) => {
    const isAdmin = room.admins.includes(viewerId)
    const open = (topicsByRoom.get(room.id) ?? []).filter(
      ({ id, type, isLocked }) =>
        id !== sourceTopicId && type !== TopicType.Comment && (isAdmin || !isLocked),
    )
    const isReader =
      room.banned.includes(viewerId) ||
      (room.type === RoomType.CHANNEL && !isAdmin && room.creatorId !== viewerId)
    if (!isMoveToTopic && (!open.length || isReader)) return []
    const named = open.map((topic) => ({
      topic,
      name: getTopicDisplayName(topic.name).toLowerCase(),
    }))
    return [{ room, name: room.name?.toLowerCase() ?? "", topics: named }]
  })
}

/** A room whose name has the text shows all its topics, another one those whose names have it. */
export const searchTargets = <OneRoom, OneTopic>(
  candidates: readonly Candidate<OneRoom, OneTopic>[],
  searchValue: string,
  isMoveToTopic = false,
): Target<OneRoom, OneTopic>[] => {
  const wanted = searchValue.toLowerCase()
  return candidates.flatMap(({ room, name, topics }) => {
    const isWhole = !isMoveToTopic && name.includes(wanted)
    const found = isWhole ? topics : topics.filter((topic) => topic.name.includes(wanted))
    if (!isMoveToTopic && !found.length) return []
    return [{ room, topics: found.map(({ topic }) => topic) }]
  })
}

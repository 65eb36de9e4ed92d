import { canWrite, type InTopic } from "@/data/permissions"
import type { Room, Topic } from "@/data/protocol"
import { getTopicDisplayName, TopicType } from "@/foundation"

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

type RoomValues = InTopic["room"] & Pick<Room, "id" | "name">
type TopicValues = InTopic["topic"] & Pick<Topic, "name" | "roomId">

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
    const open = (topicsByRoom.get(room.id) ?? []).filter(
      (topic) =>
        topic.id !== sourceTopicId &&
        topic.type !== TopicType.Comment &&
        canWrite({ room, topic, viewer: { id: viewerId } }),
    )
    if (!isMoveToTopic && !open.length) return []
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

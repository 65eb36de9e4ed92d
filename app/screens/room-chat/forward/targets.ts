import { canWrite, type InTopic } from "@/data/permissions"
import type { Room, Topic } from "@/data/protocol"
import { getTopicDisplayName, TopicType } from "@/foundation"

/** A room with the topics that the messages can be sent to. */
export type Target<OneRoom = Room, OneTopic = Topic> = {
  room: OneRoom
  topics: readonly OneTopic[]
}

/**
 * A target with its names in lower case, prepared once so that each letter of a search stays fast.
 */
export type Candidate<OneRoom = Room, OneTopic = Topic> = {
  room: OneRoom
  name: string
  topics: readonly { topic: OneTopic; name: string }[]
}

type RoomValues = InTopic["room"] & Pick<Room, "id" | "name">
type TopicValues = InTopic["topic"] & Pick<Topic, "name" | "roomId">

/**
 * Finds the topics in which the viewer may write. When messages are moved within a room, that room
 * is always included, because they can also move to a new topic.
 */
export const findCandidates = <OneRoom extends RoomValues, OneTopic extends TopicValues>({
  rooms,
  topics,
  viewerId = "",
  sourceTopicId,
  isMoveToTopic = false,
}: {
  rooms: readonly OneRoom[]
  /** The topics of all these rooms. */
  topics: readonly OneTopic[]
  viewerId?: string
  /** The topic that the messages come from. It is left out. */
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

/**
 * If a room's name matches, all its topics are shown, otherwise only the topics whose names match.
 * Several topics can be selected for forwarding. They are always shown, so that the viewer can search
 * for the next one and still sees where the messages will go.
 */
export const searchTargets = <OneRoom, OneTopic extends { id: string }>(
  candidates: readonly Candidate<OneRoom, OneTopic>[],
  {
    searchValue,
    selection,
    isMoveToTopic = false,
  }: { searchValue: string; selection: readonly { id: string }[]; isMoveToTopic?: boolean },
): Target<OneRoom, OneTopic>[] => {
  const wanted = searchValue.toLowerCase()
  const selectedIds = new Set(isMoveToTopic ? [] : selection.map(({ id }) => id))
  return candidates.flatMap(({ room, name, topics }) => {
    const isWhole = !isMoveToTopic && name.includes(wanted)
    const found = topics.filter(
      (one) => isWhole || one.name.includes(wanted) || selectedIds.has(one.topic.id),
    )
    if (!isMoveToTopic && !found.length) return []
    return [{ room, topics: found.map(({ topic }) => topic) }]
  })
}

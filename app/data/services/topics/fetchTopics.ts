import type { Api } from "../Api"
import { StoredBefore } from "../synchronisation/StoredBefore"

/**
 * Fetches the topics of a room, or only one of them. What has changed here since the request was sent
 * stays, because the answer doesn't know it yet.
 */
export const fetchTopics = async (
  { db, http }: Api,
  { roomId, topicId }: { roomId: string; topicId?: string },
): Promise<void> => {
  const stored = db.getCollection("Topic").filtered("roomId == $0", roomId)
  const before = new StoredBefore(db, "Topic", stored)
  const received = topicId
    ? [(await http.getTopicById(roomId, topicId)).data]
    : ((await http.getTopics(roomId)).data ?? [])
  db.safeSave(
    "Topic",
    received.flatMap((topic) => before.selectCurrent(topic) ?? []),
  )
}

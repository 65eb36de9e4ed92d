import type { Topic } from "@/data/protocol"
import { isTopicNamed, TopicType, topicState } from "@/foundation"
import { isRefusal } from "@/platform/http"
import type { Api } from "../Api"

/**
 * Returns the id of the topic with this name. It is only created if there is none yet. Resolves with
 * undefined if the session has ended.
 */
export const findOrCreateTopic = async (
  api: Api,
  roomId: string,
  name: string,
): Promise<string | undefined> => {
  const { db } = api
  const topics = db.getCollection("Topic")
  const inRoom = topics.filtered("roomId == $0 AND type == $1", roomId, TopicType.Standard)
  const isWanted = (topic: Topic) =>
    topic.state !== topicState.DELETED && isTopicNamed(topic.name, name)
  const known = [...inRoom].find(isWanted)
  if (known || !db.connected) return known?.id
  try {
    return (await api.addTopic({ roomId, name })).data.id
  } catch (failure) {
    if (!isRefusal(failure)) throw failure
    // Somebody else has just created it, or the answer to an earlier request was lost.
    db.safeSave("Topic", (await api.http.getTopics(roomId)).data)
    const existing = [...inRoom].find(isWanted)
    if (existing) return existing.id
    throw failure
  }
}

import type { DatabaseClient, Topic } from "@/data/protocol"
import { isTopicNamed, TopicType, topicState } from "@/foundation"

/** Finds the topic of a room that people call by this name. Skips deleted topics and comments. */
export const findTopicNamed = (
  db: DatabaseClient,
  roomId: string,
  name: string,
): Topic | undefined =>
  db
    .getCollection("Topic")
    .filtered("roomId == $0 AND type == $1", roomId, TopicType.Standard)
    .snapshot()
    .find((topic) => topic.state !== topicState.DELETED && isTopicNamed(topic.name, name.trim()))

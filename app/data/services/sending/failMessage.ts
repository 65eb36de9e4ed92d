import type { DatabaseClient } from "@/data/protocol"
import {
  MessageState,
  SERVICE_TOPIC_IDS,
  SendingFailure,
  TopicsType,
  TopicType,
  topicState,
} from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { HttpError } from "@/platform/http"
import type { Api } from "../Api"
import { fetchTopics } from "../topics/fetchTopics"
import { changeExisting } from "./changeExisting"

/** Marks a message as not sent and stores the reason, unless the viewer has deleted it. */
export const failMessage = (db: DatabaseClient, id: string, failure: string): boolean =>
  changeExisting(db, { id, state: MessageState.FAILED, failure })

/**
 * Marks a message that the service has refused as not sent, and finds out whether its topic was
 * deleted. A message with a uuid has reached the service before: only its repetition was refused.
 */
export const failRefused = (api: Api, db: DatabaseClient, id: string, reason: string): void => {
  if (db.getById("Message", id)?.uuid || !failMessage(db, id, reason)) return
  checkTopicOf(api, id).catch(ignoreUnreachable("check the topic of a refused message"))
}

/** Returns the reason to store for an error. */
export const reasonOf = (error: unknown): string => {
  if (error instanceof HttpError) return error.response?.data?.message ?? SendingFailure.NO_ANSWER
  return (error as Error).message
}

/** The service doesn't say whether the topic was deleted, and the event about that may be late. */
const checkTopicOf = async (api: Api, id: string): Promise<void> => {
  const { db } = api
  rescueUnsent(api, db)
  const { roomId, topicId } = db.getById("Message", id) ?? {}
  if (!roomId || !topicId || SERVICE_TOPIC_IDS.includes(topicId)) return
  // `followDeletedTopics` continues if the topic was deleted.
  await fetchTopics(api, { roomId, topicId })
}

/**
 * The messages of a deleted topic are hidden. Those that were not sent move to the topic that the
 * chat opens instead, where the viewer finds them with the reason and can send them again.
 */
const rescueUnsent = (api: Api, db: DatabaseClient): void => {
  if (!db.connected) return
  const unsent = db
    .getCollection("Message")
    .filtered("uuid == null AND state == $0", MessageState.FAILED)
  const moved = unsent.snapshot().flatMap(({ id, roomId, topicId }) => {
    const { type, state } = db.getById("Topic", topicId ?? "") ?? {}
    if (type !== TopicType.Standard || state !== topicState.DELETED) return []
    const [next] = api.getTopicsByRoom({ roomId, type: TopicsType.ACTIVE })[0] ?? []
    return next ? { id, topicId: next.id, failure: SendingFailure.TOPIC_DELETED } : []
  })
  if (moved.length) db.safeSave("Message", moved)
}

/** Calls `rescueUnsent` whenever a topic is deleted. */
export const followDeletedTopics = (api: Api, db: DatabaseClient): void => {
  const deleted = db.getCollection("Topic").filtered("state == $0", topicState.DELETED)
  deleted.addListener(() => rescueUnsent(api, db))
}

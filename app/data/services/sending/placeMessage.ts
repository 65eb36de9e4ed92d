/*
 * Looks up the room, viewer and topics for `chooseTopic` and turns its choice into fields to
 * store.
 */
import { TopicsType } from "@/foundation"
import type { Api } from "../Api"
import { chooseTopic } from "./chooseTopic"
import type { OutgoingMessage } from "./types"

/** Chooses the topic of a message by its text. Returns the fields to store. */
export const placeMessage = (
  api: Api,
  { roomId, topicId, content }: OutgoingMessage,
  isAddTopicRestricted?: boolean,
): Pick<OutgoingMessage, "topicId" | "newTopicName"> => {
  const [[room], viewer] = [api.getRoom({ id: roomId }), api.currentUser]
  // An empty object names no field to store.
  if (!room || !viewer || !topicId) return {}
  // A topic that isn't in the database still takes part with its id alone.
  const topic = api.db.getById("Topic", topicId) ?? { id: topicId }
  const topics = api.getTopicsByRoom({ roomId, type: TopicsType.ALL })[0]?.snapshot() ?? []
  const chat = { room, topic, viewer }
  const choice = chooseTopic(content?.message, chat, topics, isAddTopicRestricted)
  return { topicId: choice.topicId, newTopicName: choice.newTopicName ?? null }
}

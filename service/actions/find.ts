import { TopicType, topicState } from "../../app/foundation/constants/enums.ts"
import { asId, asText } from "../http/fields.ts"
import { notFound } from "../http/refusal.ts"
import { demand, lookIntoRoom, type OfMessage, takePart } from "../permissions.ts"
import type { Account, Message, Room, Topic } from "../store/records.ts"
import type { Store } from "../store/store.ts"

/** Records by the ids that a request names, for those who may see them. */

export const findRoom = (
  store: Store,
  account: Account,
  roomId: unknown,
  permission = lookIntoRoom,
): Room => {
  const room = store.rooms.get(asId(roomId))
  if (!room) throw notFound("Room")
  demand(permission, { store, account, room })
  return room
}

export const findOwnRoom = (store: Store, account: Account, roomId: unknown): Room =>
  findRoom(store, account, roomId, takePart)

export const findTopic = (store: Store, room: Room, topicId: unknown): Topic => {
  const topic = store.topics.get(asId(topicId))
  if (topic?.roomId !== room.id) throw notFound("Topic")
  return topic
}

/** What names no topic of its own, such as the general feed, goes to the first one. */
export const findTopicOrFirst = (store: Store, room: Room, topicId: unknown): Topic => {
  if (!Number.isNaN(asId(topicId))) return findTopic(store, room, topicId)
  const first = store
    .topicsOf(room.id)
    .find(({ type, state }) => type === TopicType.Standard && state === topicState.ACTIVE)
  if (!first) throw notFound("Topic")
  return first
}

export const findMessage = (store: Store, room: Room, uuid: unknown): Message => {
  const message = store.messages.get(asText(uuid))
  if (message?.roomId !== room.id) throw notFound("Message")
  return message
}

/** A message with all that the permissions on it depend on. */
export const findOwnMessage = (
  store: Store,
  account: Account,
  roomId: unknown,
  uuid: unknown,
): OfMessage => {
  const room = findOwnRoom(store, account, roomId)
  const message = findMessage(store, room, uuid)
  return { store, account, room, topic: findTopic(store, room, message.topicId), message }
}

import { TopicType, topicState } from "../../app/foundation/constants/enums.ts"
import { asId, asText } from "../http/fields.ts"
import { notFound } from "../http/refusal.ts"
import { demand, lookIntoRoom, type OfMessage, takePart } from "../permissions.ts"
import type { Account, Message, Room, Topic } from "../store/records.ts"
import type { Store } from "../store/store.ts"

/** Look up the records that a request refers to. They refuse accounts that may not see them. */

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

/** Uses the room's first topic when the id isn't a number, as for the general feed. */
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

/** A message together with the records that its permissions depend on. */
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

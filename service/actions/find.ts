import { TopicType, topicState } from "../../app/foundation/constants/enums.ts"
import { asId, asText } from "../http/fields.ts"
import { forbidden, notFound } from "../http/refusal.ts"
import type { Account, Message, Room, Topic } from "../store/records.ts"
import { canLookInto, isManager, isMember, isOwner } from "../store/rights.ts"
import type { Store } from "../store/store.ts"

/** Records by the ids that a request names, for those who may see them. */

export const findRoom = (store: Store, account: Account, roomId: unknown): Room => {
  const room = store.rooms.get(asId(roomId))
  if (!room) throw notFound("Room")
  if (!canLookInto(room, account, isInvited(store, account, room)))
    throw forbidden("This room is closed")
  return room
}

export const findOwnRoom = (store: Store, account: Account, roomId: unknown): Room => {
  const room = findRoom(store, account, roomId)
  if (!isMember(room, account)) throw forbidden("Only members may do this")
  return room
}

export const findManagedRoom = (store: Store, account: Account, roomId: unknown): Room => {
  const room = findOwnRoom(store, account, roomId)
  if (!isManager(room, account)) throw forbidden("Only administrators may do this")
  return room
}

export const findOwnedRoom = (store: Store, account: Account, roomId: unknown): Room => {
  const room = findOwnRoom(store, account, roomId)
  if (!isOwner(room, account)) throw forbidden("Only the creator may do this")
  return room
}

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

export const isInvited = (store: Store, account: Account, room: Room): boolean =>
  [...store.invitations.values()].some(
    ({ roomId, recipient }) => roomId === room.id && recipient === account.authOrigin,
  )

import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import { asId, asText, type Fields } from "../http/fields.ts"
import type { Service } from "../service.ts"
import type { Account, Message, Room } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { reactionsFor } from "../store/wire.ts"
import { findOwnRoom } from "./find.ts"
import { tellMissedPayments } from "./payments.ts"
import type { Sender } from "./tell.ts"

/** Marks a topic as read up to a time, or the whole room when `topicId` isn't a number. */
export const markRead = (
  store: Store,
  account: Account,
  room: Room,
  topicId: unknown,
  until = now(),
): void => {
  const id = asId(topicId)
  for (const topic of store.topicsOf(room.id))
    if ((Number.isNaN(id) || topic.id === id) && until > (account.readUntil.get(topic.id) ?? ""))
      account.readUntil.set(topic.id, until)
}

/** Answers a client that opened a topic with the reactions and payments since its last visit. */
export const openTopic = (
  service: Service,
  { connection, requestId }: Sender,
  fields: Fields,
): void => {
  const { store, connections } = service
  const { account } = connection
  const room = findOwnRoom(store, account, fields.roomId)
  const lastRead = store.messages.get(asText(fields.lastReadMessageUuid))
  if (lastRead?.roomId === room.id)
    markRead(store, account, room, lastRead.topicId, lastRead.created)
  const since = asText(fields.synced)
  const messages = messagesOf(store, room, fields.topicId)
  const changed = messages.filter(({ uuid }) => (store.reactions.get(uuid)?.modified ?? "") > since)
  connections.send(connection, {
    event: EventType.REACTIONS_CHANGED,
    contentType: EventContentType.REACTIONS,
    requestId,
    data: changed.map((message) => reactionsFor(store, account, message)),
  })
  tellMissedPayments(service, connection, messages, since)
}

/** View counts of the newest `limit` messages, up to the message `fields.uuid`. */
export const countViews = (
  { store }: Service,
  account: Account,
  topicId: unknown,
  fields: Fields,
): { uuid: string; views: number }[] => {
  const room = findOwnRoom(store, account, fields.roomId)
  const messages = messagesOf(store, room, topicId)
  const last = messages.findLastIndex(({ uuid }) => uuid === fields.uuid)
  const end = last < 0 ? messages.length : last + 1
  const limit = Math.min(Number(fields.limit) || 50, 200)
  return messages
    .slice(Math.max(0, end - limit), end)
    .map((message) => ({ uuid: message.uuid, views: viewersOf(store, room, message).length }))
}

export const viewersOf = (store: Store, room: Room, message: Message): number[] =>
  room.members.filter(
    (id) =>
      id !== message.creatorId &&
      (store.accounts.get(id)?.readUntil.get(message.topicId) ?? "") >= message.created,
  )

/** Messages of a topic. The id of a feed, such as the general one, returns the whole room's. */
export const messagesOf = (store: Store, room: Room, topicId: unknown): readonly Message[] => {
  const id = asId(topicId)
  return Number.isNaN(id)
    ? store.historyOf(room.id).filter(({ isComment }) => !isComment)
    : store.historyOf(room.id).filter((message) => message.topicId === id)
}

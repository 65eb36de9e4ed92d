import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import { asId, asText, type Fields } from "../http/fields.ts"
import type { Service } from "../service.ts"
import type { Account, Message, Room } from "../store/records.ts"
import type { Store } from "../store/store.ts"
import { messageFor, reactionsFor } from "../store/wire.ts"
import { findOwnRoom } from "./find.ts"
import { tellMissedPayments } from "./payments.ts"
import type { Sender } from "./tell.ts"

/**
 * Marks a topic as read up to a message, or the whole room when `topicId` isn't a number. The user's
 * other devices get the message again, with its new read mark.
 */
export const markRead = (
  { store, connections }: Service,
  { connection }: Sender,
  room: Room,
  topicId: unknown,
  message: Message,
): void => {
  const { account } = connection
  const id = asId(topicId)
  const unread = store
    .topicsOf(room.id)
    .filter((topic) => Number.isNaN(id) || topic.id === id)
    .filter((topic) => message.created > (account.readUntil.get(topic.id) ?? ""))
  if (!unread.length) return
  for (const topic of unread) account.readUntil.set(topic.id, message.created)
  for (const other of connections.of(account.id))
    if (other !== connection)
      connections.send(other, {
        event: EventType.MESSAGE_CHANGED,
        contentType: EventContentType.MESSAGE,
        data: messageFor(store, account, message),
      })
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
    markRead(service, { connection }, room, lastRead.topicId, lastRead)
  const since = asText(fields.synced)
  const messages = messagesOf(store, room, fields.topicId)
  const changed = messages.filter(({ uuid }) => (store.reactions.get(uuid)?.modified ?? "") > since)
  // The frame with the request id comes last, because it tells the client that it has everything.
  tellMissedPayments(service, connection, messages, since)
  connections.send(connection, {
    event: EventType.REACTIONS_CHANGED,
    contentType: EventContentType.REACTIONS,
    requestId,
    data: changed.map((message) => reactionsFor(store, account, message)),
  })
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

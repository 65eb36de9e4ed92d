import type { DatabaseClient, Message } from "@/data/protocol"
import { EventType, MESSAGE_USER_TYPES } from "@/foundation"
import type { Api } from "../Api"
import type { MessageScope, ReceivedMessage } from "./types"

/**
 * Tells the service which messages the viewer has read. It doesn't confirm that, so the topics
 * remember it until the next connection. `unread` begins with the newest message.
 */
export const sendReadMarks = (
  { db, socket }: Api,
  { roomId, topicId }: MessageScope & { roomId: string },
  unread: readonly Message[],
): void => {
  // Any link leads to a preview, and the people there must not learn who follows it.
  if (db.getById("Room", roomId)?.isPeeked) return
  const newest = new Map<string | null, Message>()
  for (const message of unread) {
    const isKnown = message.uuid && MESSAGE_USER_TYPES.includes(message.type)
    if (isKnown && !newest.has(message.topicId)) newest.set(message.topicId, message)
  }
  // In the view of the whole room, the service marks all earlier messages of all topics as read, but
  // only tells the viewer's other devices about the named one. So name one of each topic, oldest first.
  for (const message of [...newest.values()].reverse()) confirm(socket, message, roomId, topicId)
  const topics = [...newest].flatMap(([id, { uuid }]) => (id ? { id, readUuid: uuid } : []))
  if (topics.length) db.safeSave("Topic", topics)
}

/** Sends the read marks again that may have been lost with the last connection. */
export const repeatReadMarks = ({ db, socket }: Api): void => {
  const topics = db.getCollection("Topic").filtered("readUuid != null").snapshot()
  for (const { id, roomId, readUuid } of topics) confirm(socket, { uuid: readUuid }, roomId, id)
  if (topics.length)
    db.safeSave(
      "Topic",
      topics.map(({ id }) => ({ id, readUuid: null })),
    )
}

const confirm = (
  socket: Api["socket"],
  { uuid, topicId }: { uuid: string | null; topicId?: string | null },
  roomId: string,
  place?: string | null,
): void => {
  // Without a connection, the next one sends it.
  if (!socket?.connected || !uuid) return
  const sourceEvent = EventType.MESSAGE_ADDED
  const message = { sourceId: uuid, roomId, topicId: place || topicId }
  socket.confirmMessage({ sourceEvent, read: true, ...message })
}

/**
 * When the viewer wrote messages on this device. After a long upload or a time without a connection, a
 * message reaches the service much later, and gets the time of its arrival. What others have written in
 * between is still unread.
 */
const writingTimes = new WeakMap<Message, Date>()

/** Call this before the service's version replaces a message that was written on this device. */
export const rememberWriting = (message: Message): void => {
  writingTimes.set(message, message.modified)
}

/** Returns nothing for messages from elsewhere, and for those that were sent before the last start. */
export const getWritingTime = (message?: Message): Date | undefined =>
  message?.uuid === null ? message.modified : message && writingTimes.get(message)

type Marked = Pick<ReceivedMessage, "id" | "topicId" | "created" | "read">

/** Until when each topic was read or written in on another device. */
const findReadUntil = (
  db: DatabaseClient,
  received: readonly Marked[],
): ReadonlyMap<string, string> => {
  const readUntil = new Map<string, string>()
  for (const { id, topicId, created, read } of received) {
    if (!read || !topicId) continue
    const until = getWritingTime(db.getById("Message", id))?.toISOString() ?? created
    if (until > (readUntil.get(topicId) ?? "")) readUntil.set(topicId, until)
  }
  return readUntil
}

/**
 * Marks those of the received messages as read that are older than a read one. Call it before they
 * are stored. Otherwise, a chat that is open would show them as new for a moment.
 */
export const markOlderAsRead = <Received extends Marked>(
  db: DatabaseClient,
  received: readonly Received[],
) => {
  const readUntil = findReadUntil(db, received)
  return received.map((message) =>
    message.read || message.created > (readUntil.get(message.topicId ?? "") ?? "")
      ? message
      : { ...message, read: true },
  )
}

/**
 * Marks the stored messages before a received one as read if that was read or written on another
 * device. Must be called inside a transaction.
 */
export const spreadReadMarks = (db: DatabaseClient, received: readonly Marked[]): void => {
  for (const [topicId, until] of findReadUntil(db, received))
    db.getCollection("Message")
      .filtered("topicId == $0 AND read == false AND created <= $1", topicId, new Date(until))
      .update("read", true)
}

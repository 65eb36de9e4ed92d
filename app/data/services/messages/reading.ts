import type { DatabaseClient, Message, Room, Topic } from "@/data/protocol"
import { EventType, getMessageIdFromUUID, groupBy, MESSAGE_USER_TYPES, noop } from "@/foundation"
import type { Api } from "../Api"
import { UNREAD } from "./filters"
import { isGone, NOT_GONE } from "./situations"
import type { ReceivedMessage } from "./types"

/*
 * Decides which messages count as read, and tells the service. The list of a chat says what the viewer has
 * seen (`useUnread.ts`). There are two questions:
 *
 * - What has the viewer read? `Message.read` says so at once, also without a connection.
 * - What may the service be told? If it learns that a message was read, it also marks all messages before
 *   it in the topic. So it must not be told while some of these are unread, or missing on this device.
 *   `Topic.readUuid` names the last message that the viewer has seen, until the service surely knows it.
 */

/** Marks messages that the viewer has seen. */
export const markSeen = (api: Api, seen: readonly Message[]): void => {
  const { db } = api
  let topics: readonly Topic[] = []
  db.safeBulkSave(() => {
    db.saveHandler(
      "Message",
      seen.map(({ id }) => ({ id, read: true })),
    )
    topics = remember(db, seen)
  })
  tell(api, topics)
}

/**
 * Stores in each topic which message is the last one that the viewer has seen. Returns the topics of
 * these messages. Must be called inside a transaction.
 */
const remember = (db: DatabaseClient, seen: readonly Message[]): readonly Topic[] => {
  const last = new Map<Topic, Message>()
  for (const message of seen) {
    const topic = db.getById("Topic", message.topicId ?? "")
    if (!topic || !message.uuid || !MESSAGE_USER_TYPES.includes(message.type)) continue
    // Any link leads to a preview, and the people there must not learn who follows it.
    if (db.getById("Room", message.roomId)?.isPeeked) continue
    const known = last.get(topic) ?? lastSeenIn(db, topic)
    last.set(topic, known && known.created > message.created ? known : message)
  }
  db.saveHandler(
    "Topic",
    [...last].map(([{ id }, { uuid }]) => ({ id, readUuid: uuid })),
  )
  return [...last.keys()]
}

const lastSeenIn = (db: DatabaseClient, { readUuid }: Topic): Message | undefined =>
  readUuid ? db.getById("Message", getMessageIdFromUUID(readUuid)) : undefined

/**
 * Tells the service what the viewer has read, except in topics where it must not know yet, see `isAllRead`.
 * Returns the other topics.
 */
const tell = (api: Api, topics: readonly Topic[]): readonly Topic[] => {
  const { db, socket } = api
  if (!socket?.connected) return []
  return topics.filter((topic) => {
    const message = lastSeenIn(db, topic)
    if (!message?.uuid || !isAllRead(api, message)) return false
    const { uuid: sourceId, roomId, topicId } = message
    const sourceEvent = EventType.MESSAGE_ADDED
    socket.confirmMessage({ sourceEvent, sourceId, read: true, roomId, topicId })
    return true
  })
}

/**
 * Call this once the rooms are synchronised. What the viewer has read during the last connection may have
 * been lost with it, so the service is told again.
 */
export const tellAgain = (api: Api): void => {
  const told = tell(api, findUntold(api.db))
  api.db.safeSave(
    "Topic",
    told.map(({ id }) => ({ id, readUuid: null })),
  )
}

/** Topics in which the viewer has read messages, although the service may not know it. */
const findUntold = (db: DatabaseClient, roomId?: string): readonly Topic[] =>
  db
    .getCollection("Topic")
    .filtered("readUuid != null")
    .snapshot()
    .filter((topic) => !roomId || topic.roomId === roomId)

/** Whether the service may not know everything that the viewer has read in the room. */
export const isUntold = ({ db }: Api, { id }: Room): boolean => findUntold(db, id).length > 0

/**
 * Whether the viewer has read everything in the topic up to this message. This is unknown while messages
 * may be missing on this device.
 */
export const isAllRead = ({ db, socket }: Api, message: Message): boolean => {
  const { roomId, topicId, created, isComment } = message
  const room = db.getById("Room", roomId)
  if (!room) return false
  const isComplete = created <= (room.synced ?? 0) || fetched.get(room) === socket?.lastOpened
  // Comments only count as read once all of them are fetched.
  if (!isComplete && !isComment) return false
  const filter = `topicId == $0 AND ${UNREAD} AND created < $1`
  return !db.getCollection("Message").filtered(filter, topicId, created).length
}

/**
 * For each room, the connection during which its history was fetched. Until this connection ends, events
 * keep the history complete.
 */
const fetched = new WeakMap<Room, Date | undefined>()

/** Rooms with new messages that could not be fetched although the websocket works. */
const failed = new WeakSet<Room>()

/**
 * Call this before the history of a room is requested. Call `complete` once it is stored, and `fail` if the
 * same request may succeed later.
 */
export const beginFetching = (api: Api, roomId: string) => {
  const room = api.db.getById("Room", roomId)
  const opened = api.socket?.lastOpened
  if (!room) return { complete: noop, fail: noop }
  failed.delete(room)
  return {
    complete: () => {
      fetched.set(room, opened)
      // The viewer may have left the room or signed out.
      if (api.db.getById("Room", roomId) !== room) return
      tell(api, findUntold(api.db, roomId))
    },
    fail: () => {
      const { lastMessage, synced } = room
      const hasNews = lastMessage && lastMessage.created > (synced ?? 0)
      if (hasNews && api.socket?.connected) failed.add(room)
    },
  }
}

/**
 * False while the service can't send the new messages of a room. The room then stays unread, even if the
 * viewer has seen the last one.
 */
export const canBeRead = ({ db, socket }: Api, roomId: string): boolean => {
  const room = db.getById("Room", roomId)
  return !(room && socket?.connected && failed.has(room))
}

/** Until when each topic was read on another device. */
export type ReadUntil = Map<string, string>

/**
 * If a received message was read on another device, the viewer has also read those before it in its
 * topic. Marks the stored ones, and returns the received ones with their marks. Must be called inside a
 * transaction.
 *
 * @param readUntil the same map for all parts of an answer
 */
export const markReadElsewhere = (
  db: DatabaseClient,
  received: readonly ReceivedMessage[],
  readUntil: ReadUntil,
): readonly ReceivedMessage[] => {
  const changed = new Set<string>()
  for (const { creatorId, type, topicId, created, read } of received) {
    // The viewer's own messages don't show what they have read: a message may have been waiting on another
    // device while others wrote.
    if (!read || creatorId === db.userId || !MESSAGE_USER_TYPES.includes(type)) continue
    if (!topicId || created <= (readUntil.get(topicId) ?? "")) continue
    readUntil.set(topicId, created)
    changed.add(topicId)
  }
  for (const topicId of changed)
    db.getCollection("Message")
      .filtered(
        `topicId == $0 AND read == false AND created <= $1 AND ${NOT_GONE}`,
        topicId,
        new Date(readUntil.get(topicId)!),
      )
      .update("read", true)
  return received.map((message) => {
    const { state, topicId, created, read } = message
    // The service also counts messages as read that were moved away before the viewer has seen them.
    // `keepMovedRead` needs to know that.
    if (isGone(state)) return { ...message, read: false }
    const isOlder = !read && created <= (readUntil.get(topicId ?? "") ?? "")
    return isOlder ? { ...message, read: true } : message
  })
}

/**
 * Moving a message leaves the original and adds a copy to the new topic, with the same time. The
 * service only counts the copy as read if the viewer has read the new topic that far. Must be called
 * inside a transaction, after the messages are stored.
 */
export const keepMovedRead = (db: DatabaseClient, received: readonly ReceivedMessage[]): void => {
  const changed = received.flatMap(({ id }) => {
    const message = db.getById("Message", id)
    return message && !message.read && message.modified > message.created ? message : []
  })
  for (const [roomId, unread] of groupBy(changed, (message) => message.roomId)) {
    const byTime = groupBy(unread, ({ created }) => created.getTime())
    const times = [...byTime.keys()]
    const read = db
      .getCollection("Message")
      .filtered(
        "roomId == $0 AND created >= $1 AND created <= $2 AND read == true",
        roomId,
        new Date(Math.min(...times)),
        new Date(Math.max(...times)),
      )
    const moved = read
      .snapshot()
      .flatMap(({ creatorId, created }) =>
        (byTime.get(created.getTime()) ?? []).filter((copy) => copy.creatorId === creatorId),
      )
    db.saveHandler(
      "Message",
      moved.map(({ id }) => ({ id, read: true })),
    )
    remember(db, moved)
  }
}

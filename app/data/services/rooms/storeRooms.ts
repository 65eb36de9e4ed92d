import type { DatabaseClient, RecordValues, Room, Topic } from "@/data/protocol"
import { common, notification, RoomType } from "@/foundation"
import { isGone } from "../messages/situations"
import { storeReceived } from "../messages/storeReceived"
import type { ReceivedMessage } from "../messages/types"
import type { SyncedRoom } from "./types"

/** A room, and the topics and last message that were received with it. */
export type RoomRecords = {
  room: RecordValues<Room> & { id: string }
  topics: RecordValues<Topic>[]
  /** Null if the room has none. If it is absent, the stored one stays. */
  lastMessage?: ReceivedMessage | null
  /** When the service has written the reply, if it says so. */
  written?: string
}

/** Stores rooms received from the service, with their topics and last messages. */
export const storeRooms = (db: DatabaseClient, rooms: readonly SyncedRoom[]): void =>
  db.safeBulkSave(() =>
    saveRecords(
      db,
      rooms.map((room) => takeApart(room)),
    ),
  )

/**
 * The rooms are stored last, because they refer to the topics and messages. Must be called inside a
 * transaction.
 */
export const saveRecords = (db: DatabaseClient, records: readonly RoomRecords[]): void => {
  const messages = records.flatMap(({ lastMessage }) => lastMessage ?? [])
  storeReceived(db, messages)
  const topics = records.flatMap((record) => record.topics)
  db.saveHandler("Topic", topics)
  const rooms = records.map(({ room, lastMessage }) => {
    if (!lastMessage) return { ...room, lastMessage }
    const stored = db.getById("Message", lastMessage.id)
    // The viewer may have deleted the message while the reply was on its way. And another message
    // can have the same id, see `isSame`.
    const isShown = stored && stored.uuid === lastMessage.uuid && !isGone(stored.state)
    return isShown ? { ...room, lastMessage: stored } : room
  })
  db.saveHandler("Room", rooms)
}

export const takeApart = (
  { topics: received, lastMessage, metaSynced: written, ...room }: SyncedRoom,
  now = new Date().toISOString(),
): RoomRecords => {
  const topics = lastMessage?.topicId
    ? noteActivity(received ?? [], lastMessage.topicId, lastMessage.created ?? now)
    : (received ?? [])
  const ids = received && topics.length ? { topics: topics.map(({ id }) => id!) } : undefined
  return { room: { ...named(room), ...ids }, topics, lastMessage, written }
}

/** If only the last message is new, its topic was not received and has to be updated separately. */
const noteActivity = (
  topics: readonly RecordValues<Topic>[],
  id: string,
  lastActivity: string,
): RecordValues<Topic>[] =>
  topics.some((topic) => topic.id === id)
    ? topics.map((topic) => (topic.id === id ? { ...topic, lastActivity } : topic))
    : [...topics, { id, lastActivity }]

/**
 * The rooms of the service get a name in the language of the interface. The names of direct rooms
 * are removed, because the client names them after the other user. While that person has no account,
 * the viewer is the only member, and the room keeps the name that it was created with.
 */
const named = <Received extends Omit<SyncedRoom, "topics" | "lastMessage" | "metaSynced">>(
  room: Received,
) => {
  switch (room.type) {
    case RoomType.NOTIFICATION_CHANNEL:
      return { ...room, name: notification.notificationChannel() }
    case RoomType.SUPPORT:
      return { ...room, name: common.supportRoom() }
    case RoomType.DIRECT: {
      if (room.members?.length === 1) return room
      const { name: _, image: __, ...others } = room
      return others
    }
    default:
      return room
  }
}

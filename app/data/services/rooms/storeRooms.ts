import type { DatabaseClient, RecordValues, Room, Topic } from "@/data/protocol"
import { common, notification, RoomType } from "@/foundation"
import { isGone, storeReceived } from "../messages/storeReceived"
import type { ReceivedMessage } from "../messages/types"
import type { SyncedRoom } from "./types"

/** The records that rooms are stored as. */
export type SyncedRooms = {
  serverRooms: Map<string, RecordValues<Room> & { id: string }>
  serverTopics: Set<RecordValues<Topic>>
  /** The last message of each room that has a new one. */
  serverMessages: Set<ReceivedMessage>
  /** Ids of the members, administrators and banned people. */
  serverUsers: Set<string>
}

/** Stores rooms as the service sends them, with their topics and their last message. */
export const storeRooms = (db: DatabaseClient, rooms: readonly SyncedRoom[]): void =>
  saveRooms(db, takeApart(rooms))

export const takeApart = (
  rooms: readonly SyncedRoom[],
  now = new Date().toISOString(),
): SyncedRooms => {
  const records: SyncedRooms = {
    serverRooms: new Map(),
    serverTopics: new Set(),
    serverMessages: new Set(),
    serverUsers: new Set(),
  }
  for (const { topics: received, lastMessage, ...room } of rooms) {
    const topics = lastMessage?.topicId
      ? noteActivity(received ?? [], lastMessage.topicId, lastMessage.created ?? now)
      : received
    records.serverRooms.set(room.id, {
      ...named(room),
      ...(lastMessage && { lastMessage }),
      ...(received && topics?.length && { topics: topics.map(({ id }) => id!) }),
    })
    for (const topic of topics ?? []) records.serverTopics.add(topic)
    if (lastMessage) records.serverMessages.add(lastMessage)
    for (const ids of [room.admins, room.banned, room.members])
      for (const id of ids ?? []) records.serverUsers.add(id)
  }
  return records
}

/** Rooms refer to their topics and to a message, so they come last. */
export const saveRooms = (
  db: DatabaseClient,
  { serverRooms, serverTopics, serverMessages }: SyncedRooms,
): void =>
  db.safeBulkSave(() => {
    storeReceived(db, [...serverMessages])
    db.saveHandler("Topic", [...serverTopics])
    db.saveHandler(
      "Room",
      Array.from(serverRooms.values(), ({ lastMessage, ...room }) => {
        const stored = lastMessage?.id ? db.getById("Message", lastMessage.id) : undefined
        // It may have been removed here while the reply was on its way.
        return stored && !isGone(stored.state) ? { ...room, lastMessage: stored } : room
      }),
    )
  })

/** The topic is not among those received when only the message is new. */
const noteActivity = (
  topics: readonly RecordValues<Topic>[],
  id: string,
  lastActivity: string,
): RecordValues<Topic>[] =>
  topics.some((topic) => topic.id === id)
    ? topics.map((topic) => (topic.id === id ? { ...topic, lastActivity } : topic))
    : [...topics, { id, lastActivity }]

/** The service's own rooms speak our language; direct ones are named here after the other person. */
const named = <Received extends Omit<SyncedRoom, "topics" | "lastMessage">>(room: Received) => {
  switch (room.type) {
    case RoomType.NOTIFICATION_CHANNEL:
      return { ...room, name: notification.notificationChannel() }
    case RoomType.SUPPORT:
      return { ...room, name: common.supportRoom() }
    case RoomType.DIRECT: {
      const { name: _, image: __, ...others } = room
      return others
    }
    default:
      return room
  }
}

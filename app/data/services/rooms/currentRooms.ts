import type { DatabaseClient, Message, Room } from "@/data/protocol"
import type { ReceivedMessage } from "../messages/types"
import { StoredBefore } from "../synchronisation/StoredBefore"
import type { RoomRecords } from "./storeRooms"

/** Remembers the stored rooms, topics and last messages when a request is sent. */
export const rememberRooms = (
  db: DatabaseClient,
  rooms: readonly Room[] = db.getCollection("Room").snapshot(),
) => {
  const knownRooms = new StoredBefore(db, "Room", rooms)
  const knownTopics = new StoredBefore(db, "Topic")
  const lastMessages = new Map(rooms.map(({ id, lastMessage }) => [id, lastMessage?.id]))

  /**
   * Returns the parts that haven't changed since the request, or undefined if the room itself was
   * deleted or created since then.
   */
  const selectCurrent = ({ room, topics, lastMessage }: RoomRecords): RoomRecords | undefined => {
    const current = knownRooms.selectCurrent(room)
    if (!current) return undefined
    const stored = db.getById("Room", room.id)?.lastMessage
    return {
      room: current,
      topics: topics.flatMap((topic) => knownTopics.selectCurrent(topic) ?? []),
      lastMessage: isOvertaken(lastMessage, stored, lastMessages.get(room.id))
        ? undefined
        : lastMessage,
    }
  }
  return { selectCurrent, selectMissing: (ids: Set<string>) => knownRooms.selectMissing(ids) }
}

/**
 * Whether a newer message has arrived since the request was sent, so that the last message in the
 * reply is outdated. `knownId` is the id of the last message at the time of the request.
 */
export const isOvertaken = (
  received: Pick<ReceivedMessage, "created"> | null | undefined,
  stored: Pick<Message, "id" | "created"> | null | undefined,
  knownId: string | undefined,
): boolean => {
  if (!stored || stored.id === knownId) return false
  return !received || stored.created > new Date(received.created)
}

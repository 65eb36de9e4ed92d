import type { Message, RecordValues, Room, Topic } from "@/data/protocol"
import { chunkArray, EventTypes, nextTask, noop } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import { getServiceTime } from "@/platform/http"
import type { Api } from "../Api"
import type { ReceivedMessage } from "../messages/types"
import { type RoomRecords, storeRecords, takeApart } from "./storeRooms"
import type { SyncedRoom } from "./types"

export type SyncedRooms = {
  serverRooms: Map<string, RecordValues<Room> & { id: string }>
  serverTopics: Set<RecordValues<Topic>>
  /** The last message of each room that has a new one. */
  serverMessages: Set<ReceivedMessage>
  /** Ids of the members, administrators and banned people. */
  serverUsers: Set<string>
}

/** As many rooms as can be stored without holding up the page. */
const SLICE = 200

/** All rooms of the viewer. Those that the service no longer lists are deleted. */
export const syncAllRooms = async (api: Api): Promise<SyncedRooms> => {
  const { db } = api
  await api.http.joinToDirectRoomsByInvitations().catch(noop)
  const known = db.getCollection("Room").map(({ id, metaSynced, lastMessage }) => ({
    id,
    metaSynced,
    lastMessage,
  }))
  const records = read((await api.http.syncRooms(known)).data)

  const lastMessages = new Map(known.map(({ id, lastMessage }) => [id, lastMessage?.id]))
  // Rooms that appear later stand on top; the first ones are ordered by their last message.
  const lastActivity = known.length ? getServiceTime() : undefined
  // `chunkArray` empties the list that it is given.
  for (const slice of chunkArray([...records], SLICE)) {
    const current = slice.map((record) => {
      const { room, lastMessage } = record
      const stored = db.getById("Room", room.id)
      if (!stored) return { ...record, room: { ...room, lastActivity } }
      return isOvertaken(lastMessage, stored.lastMessage, lastMessages.get(room.id))
        ? { ...record, lastMessage: null }
        : record
    })
    storeRecords(db, current)
    await nextTask()
  }

  const listed = new Set(records.map(({ room }) => room.id))
  for (const { id } of known)
    if (!listed.has(id) && db.getById("Room", id)?.isPeeked === false) await db.removeRoom(id)
  Analytics.logFBEvent(EventTypes.ROOMS_SYNCED)
  return summarise(records)
}

/** Rooms whose posts are in the feed. */
export const syncFeedRooms = async (api: Api, ids: string[]): Promise<SyncedRooms> => {
  const { db } = api
  const records = read((await api.http.syncFeedRooms({ ids })).data)
  storeRecords(db, records)
  return summarise(records)
}

/** A reply that can't be read must not look as if rooms were gone. */
const read = (rooms: SyncedRoom[] | undefined): RoomRecords[] => {
  if (!Array.isArray(rooms) || !rooms.every(({ id }) => id))
    throw new TypeError("The service sent no list of rooms")
  return rooms.map((room) => takeApart(room))
}

/**
 * Whether a message has come while the reply, which lacks it, was on its way. `knownId` is that of
 * the last message when the service was asked.
 */
export const isOvertaken = (
  received: Pick<ReceivedMessage, "created"> | null | undefined,
  stored: Pick<Message, "id" | "created"> | null,
  knownId: string | undefined,
): boolean =>
  received && stored && stored.id !== knownId ? stored.created > new Date(received.created) : false

const summarise = (records: readonly RoomRecords[]): SyncedRooms => ({
  serverRooms: new Map(records.map(({ room }) => [room.id, room])),
  serverTopics: new Set(records.flatMap(({ topics }) => topics)),
  serverMessages: new Set(records.flatMap(({ lastMessage }) => lastMessage ?? [])),
  serverUsers: new Set(
    records
      .flatMap(({ room: { admins, banned, members } }) => [admins, banned, members].flat())
      .filter((id) => typeof id === "string"),
  ),
})

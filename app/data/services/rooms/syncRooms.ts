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
  /** The last messages of the rooms that have a new one. */
  serverMessages: Set<ReceivedMessage>
  /** Ids of the members, administrators and banned users. */
  serverUsers: Set<string>
}

/** How many rooms are stored at once without blocking the page noticeably. */
const SLICE = 200

/** Synchronises all rooms of the viewer, and deletes those that the service no longer lists. */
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
  // New rooms go to the top of the list, except at the first synchronisation: then all rooms are
  // new and are sorted by their last message.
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

/** Fetches rooms whose posts are in the feed. */
export const syncFeedRooms = async (api: Api, ids: string[]): Promise<SyncedRooms> => {
  const { db } = api
  const records = read((await api.http.syncFeedRooms({ ids })).data)
  storeRecords(db, records)
  return summarise(records)
}

/** Throws if the reply can't be read. Otherwise all rooms would look deleted. */
const read = (rooms: SyncedRoom[] | undefined): RoomRecords[] => {
  if (!Array.isArray(rooms) || !rooms.every(({ id }) => id))
    throw new TypeError("The service sent no list of rooms")
  return rooms.map((room) => takeApart(room))
}

/**
 * Whether a newer message has arrived since the request was sent, so that the last message in the
 * reply is outdated. `knownId` is the id of the last message at the time of the request.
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

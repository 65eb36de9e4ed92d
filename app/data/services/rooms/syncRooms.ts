import type { DatabaseClient, RecordValues, Room, Topic } from "@/data/protocol"
import { chunkArray, EventTypes, nextTask } from "@/foundation"
import { Analytics, ignoreUnreachable } from "@/platform/analytics"
import { getServiceTime } from "@/platform/http"
import type { Api } from "../Api"
import { checkNewer } from "../messages/checkNewer"
import type { ReceivedMessage } from "../messages/types"
import { fetchChangedHistories } from "../synchronisation/changedHistories"
import { beginRooms } from "../synchronisation/marks"
import { rememberRooms } from "./currentRooms"
import { isRoomClosed, loseRoom } from "./loseRoom"
import { type RoomRecords, saveRecords, takeApart } from "./storeRooms"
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
  await api.http.joinToDirectRoomsByInvitations().catch(ignoreUnreachable("join the direct rooms"))
  const known = describeKnown(db)
  const before = rememberRooms(db)
  const { complete } = beginRooms(db)
  const records = read((await api.http.syncRooms(known)).data)

  // New rooms go to the top of the list, except at the first synchronisation: then all rooms are
  // new and are sorted by their last message.
  const lastActivity = known.length ? getServiceTime() : undefined
  // `chunkArray` empties the list that it is given.
  for (const slice of chunkArray([...records], SLICE)) {
    db.safeBulkSave(() => {
      const current = slice.flatMap((record) => before.selectCurrent(record) ?? [])
      const isNew = ({ room }: RoomRecords) => !db.getById("Room", room.id)
      saveRecords(
        db,
        current.map((one) => (isNew(one) ? { ...one, room: { ...one.room, lastActivity } } : one)),
      )
      // Most rooms have no changes, and are only listed with their id.
      complete(slice.filter(({ room }) => room.type && current.some((one) => one.room === room)))
    })
    await nextTask()
  }

  const members = new Set(known.filter(({ isPeeked }) => !isPeeked).map(({ id }) => id))
  const missing = before.selectMissing(new Set(records.map(({ room }) => room.id)))
  const lost = missing.filter(({ id }) => members.has(id))
  await Promise.all(lost.map((room) => loseRoom(api, room, () => isRoomClosed(api, room.id))))
  const changed = records.filter(({ room }) => room.type)
  fetchChangedHistories(
    api,
    changed.map(({ room }) => room.id),
  )
  const wereKnown = new Set(known.map(({ id }) => id))
  for (const { room, lastMessage } of records)
    if (lastMessage !== undefined && wereKnown.has(room.id))
      checkNewer(api, room.id, lastMessage).catch(ignoreUnreachable("look for deleted messages"))
  // A room that returns may have topics that the viewer had unfollowed. The first synchronisation
  // fetches these settings itself.
  if (known.length && records.some(({ room }) => !wereKnown.has(room.id)))
    api.syncNotificationsPreferences()
  Analytics.logFBEvent(EventTypes.ROOMS_SYNCED)
  return summarise(records)
}

/**
 * Describes the stored rooms. If an unread last message is left out, the service sends it again, with
 * its current read mark. Only the newest ones are, because that would delay the start for users with
 * hundreds of unread rooms. After they are read, the next ones follow.
 */
const describeKnown = (db: DatabaseClient) => {
  const rooms = db.getCollection("Room").snapshot()
  const unread = rooms.flatMap(({ lastMessage }) =>
    lastMessage?.read === false ? lastMessage : [],
  )
  const newest = unread.sort((one, other) => other.created.getTime() - one.created.getTime())
  const leftOut = new Set(newest.slice(0, MOST_UNREAD))
  return rooms.map(({ id, metaSynced, lastMessage, isPeeked }) => {
    const isLeftOut = lastMessage !== null && leftOut.has(lastMessage)
    return { id, metaSynced, lastMessage: isLeftOut ? undefined : lastMessage, isPeeked }
  })
}

const MOST_UNREAD = 50

/** Fetches rooms whose posts are in the feed. */
export const syncFeedRooms = async (api: Api, ids: string[]): Promise<SyncedRooms> => {
  const { db } = api
  const records = read((await api.http.syncFeedRooms({ ids })).data)
  db.safeBulkSave(() => saveRecords(db, records))
  return summarise(records)
}

/** Throws if the reply can't be read. Otherwise all rooms would look deleted. */
const read = (rooms: SyncedRoom[] | undefined): RoomRecords[] => {
  if (!Array.isArray(rooms) || !rooms.every(({ id }) => id))
    throw new TypeError("The service sent no list of rooms")
  return rooms.map((room) => takeApart(room))
}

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

import { EventTypes, noop } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import type { Api } from "../Api"
import { type SyncedRooms, saveRooms, takeApart } from "./storeRooms"
import type { SyncedRoom } from "./types"

/** All rooms of the viewer. Those that the service no longer lists are deleted. */
export const syncAllRooms = async (api: Api): Promise<SyncedRooms> => {
  const { db } = api
  await api.http.joinToDirectRoomsByInvitations().catch(noop)
  const known = db.getCollection("Room").map(({ id, metaSynced, lastMessage }) => ({
    id,
    metaSynced,
    lastMessage,
  }))
  const { data } = await api.http.syncRooms(known)
  const records = takeApart(readable(data))
  keepNewerMessages(api, records, new Map(known.map((room) => [room.id, room.lastMessage?.id])))

  if (known.length) {
    // What appears later stands on top; the first rooms are ordered by their last message.
    const lastActivity = new Date()
    for (const room of records.serverRooms.values())
      if (!db.getById("Room", room.id)) room.lastActivity = lastActivity
  }
  saveRooms(db, records)
  const gone = known.filter(
    ({ id }) => !records.serverRooms.has(id) && db.getById("Room", id)?.isPeeked === false,
  )
  for (const { id } of gone) await db.removeRoom(id)
  Analytics.logFBEvent(EventTypes.ROOMS_SYNCED)
  return records
}

/** Rooms whose posts are in the feed. */
export const syncFeedRooms = async (api: Api, ids: string[]): Promise<SyncedRooms> => {
  const { db } = api
  const { data } = await api.http.syncFeedRooms({ ids })
  const records = takeApart(readable(data))
  saveRooms(db, records)
  return records
}

/** A reply that can't be read must not look as if rooms were gone. */
const readable = (rooms: SyncedRoom[] | undefined): SyncedRoom[] => {
  if (!Array.isArray(rooms) || !rooms.every(({ id }) => id))
    throw new TypeError("The service sent no list of rooms")
  return rooms
}

/** A message may have come while the reply, which lacks it, was on its way. */
const keepNewerMessages = (
  { db }: Api,
  { serverRooms }: SyncedRooms,
  known: ReadonlyMap<string, string | undefined>,
): void => {
  for (const room of serverRooms.values()) {
    const stored = db.getById("Room", room.id)?.lastMessage
    const isNews = stored && stored.id !== known.get(room.id)
    if (isNews && stored.created > new Date(room.lastMessage?.created ?? 0)) delete room.lastMessage
  }
}

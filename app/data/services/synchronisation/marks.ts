import type { DatabaseClient, Message, Room, SyncMark, Topic } from "@/data/protocol"
import { getAppointmentsSyncedKey, Storage, TopicType } from "@/foundation"
import { getServiceTime } from "@/platform/http"
import type { Api } from "../Api"
import { accessOf } from "./accessOf"
import { isBeingChanged } from "./runningChanges"

/**
 * The marks say until when each kind of data is complete on this device. Only this file writes them;
 * the type `SyncMark` keeps all other code from doing so.
 *
 * Call `begin…` right before a request, ask the service for the changes after `since`, and call
 * `complete` when the whole answer is stored. Never call it for an event, a part of the data or a
 * failed request: what is missing before a mark is never asked for again.
 */
export type Begun = {
  /** Absent if everything is needed. */
  since?: Date
  complete: () => void
}

/** The members or the products of a room. */
export const beginList = (db: DatabaseClient, kind: "people" | "products", id: string): Begun => {
  const field = `${kind}Synced` as const
  const room = db.getById("Room", id)
  const until = markNow()
  const complete = () => {
    if (isSame(db, room)) db.safeSave("Room", { id, [field]: until })
  }
  return { since: room?.[field] ?? undefined, complete }
}

/**
 * The messages of a room, without comments. They count as unknown if the viewer's access has changed
 * since they were fetched, however the client has learned that.
 */
export const beginHistory = ({ db, currentUser }: Api, id: string) => {
  const room = db.getById("Room", id)
  const syncedAccess = room && accessOf(room, currentUser?.id)
  const known = room?.syncedAccess === syncedAccess ? room?.synced : undefined
  /** `latestChange` is the time of the newest change in the answer, or 0 if it is empty. */
  const complete = (latestChange: number) => {
    if (!room || !isSame(db, room)) return
    const synced = limitMark(latestChange, known ?? room.created)
    db.safeSave("Room", { id, synced, syncedAccess })
  }
  return { since: known ?? undefined, complete }
}

/**
 * The messages of the last week, in a room that has never been opened on this device. It can have a long
 * history, and opening it fetches all of it.
 */
export const beginRecent = (db: DatabaseClient, room: Room, lastMessage: Message) => {
  const weekBefore = new Date(lastMessage.created.getTime() - WEEK)
  const known = room.recentSynced ?? weekBefore
  const since = known > weekBefore ? known : weekBefore
  const recentSynced = limitMark(lastMessage.created.getTime(), since)
  const complete = () => {
    if (isSame(db, room)) db.safeSave("Room", { id: room.id, recentSynced })
  }
  return { since, complete }
}

const WEEK = 7 * 24 * 60 * 60 * 1000

/**
 * The time of the latest change is exact, because it comes from the clock of the service. It is only
 * limited because a wrong time would hide all later messages.
 */
export const limitMark = (
  latestChange: number,
  known: Date,
  now = getServiceTime().getTime(),
): SyncMark => new Date(Math.min(Math.max(latestChange, known.getTime()), now)) as SyncMark

/**
 * The reactions and payments of a topic, or of all topics of a room. The answer arrives over the
 * websocket and repeats the request id. Call `completeReactions` when it is stored.
 */
export const beginReactions = (
  db: DatabaseClient,
  { roomId, topicId }: { roomId: string; topicId?: string },
  requestId: string,
): Date | undefined => {
  const topics = topicId
    ? [db.getById("Topic", topicId) ?? []].flat()
    : db
        .getCollection("Topic")
        .filtered("roomId == $0 AND type == $1", roomId, TopicType.Standard)
        .snapshot()
  const open = openTopics.get(db) ?? new Map()
  openTopics.set(db, open)
  // The same topic may be asked for again before the answer. Then the earlier time is the safe one.
  if (!open.has(requestId)) open.set(requestId, { topics, until: markNow() })
  const times = topics.map(({ synced, created }) => Math.max(synced.getTime(), created.getTime()))
  return times.length ? new Date(Math.min(...times)) : undefined
}

/** Does nothing for the request ids of other answers. */
export const completeReactions = (db: DatabaseClient, requestId = ""): void => {
  const open = openTopics.get(db)?.get(requestId)
  if (!open) return
  openTopics.get(db)?.delete(requestId)
  const topics = open.topics.filter((topic) => topic.isValid())
  db.safeSave(
    "Topic",
    topics.map(({ id }) => ({ id, synced: open.until })),
  )
}

type OpenTopics = Map<string, { topics: readonly Topic[]; until: SyncMark }>

const openTopics = new WeakMap<DatabaseClient, OpenTopics>()

/**
 * The rooms themselves. Only the synchronisation of all rooms gets all changes of them. Call
 * `complete` inside the transaction that stores the rooms.
 */
export const beginRooms = (db: DatabaseClient) => {
  const now = markNow()
  const complete = (rooms: readonly { room: { id: string }; written?: string }[]) =>
    db.saveHandler(
      "Room",
      rooms.flatMap(({ room: { id }, written }) => {
        // The client may be closed before the service gets the change. See `changeAtOnce`.
        if (isBeingChanged(id)) return []
        return { id, metaSynced: written ? (new Date(written) as SyncMark) : now }
      }),
    )
  return { complete }
}

/** Makes the next synchronisation fetch the whole room. Must be called inside a transaction. */
export const forgetRoom = (db: DatabaseClient, id: string): void => {
  if (db.getById("Room", id)) db.saveHandler("Room", [{ id, metaSynced: UNKNOWN }])
}

const UNKNOWN = new Date(0) as SyncMark

/**
 * The viewer's appointments. This mark is stored outside of the database, so it has to be forgotten
 * when a new database is created.
 */
export const beginAppointments = async (userId: string) => {
  const key = getAppointmentsSyncedKey(userId)
  const until = markNow().toISOString()
  const since = (await Storage.getItem(key)) ?? UNKNOWN.toISOString()
  return { since, complete: () => Storage.setItem(key, until) }
}

export const forgetAppointments = (userId: string): Promise<void> =>
  Storage.removeItem(getAppointmentsSyncedKey(userId))

/** In ms. The time of the service is only known roughly, so some changes are fetched twice. */
const OVERLAP = 10_000

const markNow = (): SyncMark => new Date(getServiceTime().getTime() - OVERLAP) as SyncMark

/**
 * Whether the room is still the stored record from before the request. If the viewer has left and
 * joined it again since then, there is a new record.
 */
const isSame = (db: DatabaseClient, room?: Room): boolean =>
  room !== undefined && db.getById("Room", room.id) === room

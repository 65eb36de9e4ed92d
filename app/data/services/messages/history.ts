import type { DatabaseClient, HttpPromise, Room } from "@/data/protocol"
import {
  chunkArray,
  isHIX,
  isPelno,
  MESSAGE_USER_TYPES,
  MessageState,
  nextTask,
  noop,
  whenIdle,
} from "@/foundation"
import { getServiceTime } from "@/platform/http"
import type { Api } from "../Api"
import { storeReceived } from "./storeReceived"
import type { HistoryRequest, ReceivedMessage } from "./types"

/** Fetches and stores the changed messages of a room, or the comments on one message. */
export const fetchHistory = (
  api: Api,
  { roomId, topicId, modified, isCommentSync = false }: HistoryRequest & { roomId: string },
): HttpPromise<ReceivedMessage[]> => {
  const { db, socket } = api
  const opened = socket?.connected ? socket.lastOpened : undefined
  const storeFirst = (messages: ReceivedMessage[]) => {
    if (db.getById("Room", roomId)) db.safeBulkSave(() => storeReceived(db, messages))
  }
  const request = api.http.getMessagesBySynced(
    roomId,
    { topicId: topicId ?? undefined, modified: modified ?? undefined },
    storeFirst,
  )
  if (isPelno || isHIX) whenIdle(() => api.syncProducts({ roomId }).catch(noop))

  const store = async () => {
    const { data } = await request
    await api.processSyncedMessages(data ?? [], { roomId, updateRoomSynced: !isCommentSync })
    if (!isCommentSync && opened) follow(opened, roomId)
  }
  store()
    .catch(noop)
    .then(() => {
      if (db.connected) api.resolveMessagesSync()
    })
  return request
}

type PageOptions = { roomId?: string; updateRoomSynced: boolean; updateTopicsActivity: boolean }

export const storePage = async (
  db: DatabaseClient,
  /** Oldest first. */
  messages: readonly ReceivedMessage[],
  { roomId, updateRoomSynced, updateTopicsActivity }: PageOptions,
): Promise<void> => {
  let changed = 0
  const activity = new Map<string, number>()
  const store = (slice: readonly ReceivedMessage[]) => {
    db.safeBulkSave(() => storeReceived(db, slice))
    changed = Math.max(changed, ...slice.map(({ modified }) => Date.parse(modified) || 0))
    noteActivity(activity, slice)
  }
  // Store the newest messages first, so that they can be read immediately. Store the others from
  // old to new, which is the fastest order for sorting.
  store(messages.slice(-SLICE))
  for (const slice of chunkArray(messages.slice(0, -SLICE), SLICE)) {
    await nextTask()
    // The viewer may have left the room meanwhile. Don't store messages of a deleted room.
    if (roomId && !db.getById("Room", roomId)) return
    store(slice)
  }
  db.safeBulkSave(() => {
    const room = updateRoomSynced && roomId ? db.getById("Room", roomId) : undefined
    if (room) db.saveHandler("Room", [{ id: room.id, synced: syncedUntil(changed, room) }])
    if (!updateTopicsActivity) return
    for (const [id, latest] of activity) {
      const topic = db.getById("Topic", id)
      if (topic && latest > (topic.lastActivity?.getTime() ?? 0)) {
        db.saveHandler("Topic", [{ id, lastActivity: new Date(latest) }])
      }
    }
  })
}

/** How many messages are stored at once without blocking the page noticeably. */
const SLICE = 500

/**
 * Returns the time up to which a room is synchronised. It uses the clock of the service: if the
 * clock of the device is fast, messages written in between would never be fetched.
 */
export const syncedUntil = (
  latestChange: number,
  room: Pick<Room, "synced" | "created">,
  now = getServiceTime().getTime(),
): Date => {
  const known = (room.synced ?? room.created).getTime()
  return new Date(Math.min(Math.max(latestChange, known), now))
}

/** Collects the time of the newest message for each topic. */
const noteActivity = (activity: Map<string, number>, messages: readonly ReceivedMessage[]) => {
  for (const { topicId, state, type, created } of messages) {
    if (!topicId || state !== MessageState.NEW || !MESSAGE_USER_TYPES.includes(type)) continue
    activity.set(topicId, Math.max(activity.get(topicId) ?? 0, Date.parse(created) || 0))
  }
}

/** The rooms that were synchronised over a connection, by the time at which it was opened. */
const followed = new WeakMap<Date, Set<string>>()

const follow = (opened: Date, roomId: string): void => {
  followed.set(opened, (followed.get(opened) ?? new Set()).add(roomId))
}

/**
 * Whether all messages of a room are stored: it was synchronised over the current connection, and
 * later messages arrive as events.
 */
export const isFollowed = ({ socket }: Api, roomId: string): boolean =>
  Boolean(socket?.lastOpened && followed.get(socket.lastOpened)?.has(roomId))

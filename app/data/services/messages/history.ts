import type { DatabaseClient, HttpPromise, Room } from "@/data/protocol"
import {
  chunkArray,
  isHIX,
  isPelno,
  MESSAGE_USER_TYPES,
  MessageState,
  nextTask,
  noop,
} from "@/foundation"
import { getServiceTime } from "@/platform/http"
import type { Api } from "../Api"
import { storeReceived } from "./storeReceived"
import type { HistoryRequest, ReceivedMessage } from "./types"

/** Fetches what changed in a room, or the comments of one message, and stores it. */
export const fetchHistory = (
  api: Api,
  { roomId, topicId, modified, isCommentSync = false }: HistoryRequest & { roomId: string },
): HttpPromise<ReceivedMessage[]> => {
  const { db, socket } = api
  const opened = socket?.connected ? socket.lastOpened : undefined
  const request = api.http.getMessagesBySynced(roomId, {
    topicId: topicId ?? undefined,
    modified: modified ?? undefined,
  })
  if (isPelno || isHIX) api.syncProducts({ roomId }).catch(noop)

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
  // The newest can be read at once. The others are stored in their order, which sorts fastest.
  store(messages.slice(-SLICE))
  for (const slice of chunkArray(messages.slice(0, -SLICE), SLICE)) {
    await nextTask()
    // The viewer may have left the room meanwhile, which took all of it away.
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

/** As many messages as can be stored without holding up the page. */
const SLICE = 500

/**
 * Up to when a room's history is known, by the clock of the service: the device's own may be ahead,
 * and what is written in between would never be asked for.
 */
export const syncedUntil = (
  latestChange: number,
  room: Pick<Room, "synced" | "created">,
  now = getServiceTime().getTime(),
): Date => {
  const known = (room.synced ?? room.created).getTime()
  return new Date(Math.min(Math.max(latestChange, known), now))
}

/** When the newest message of each topic was written. */
const noteActivity = (activity: Map<string, number>, messages: readonly ReceivedMessage[]) => {
  for (const { topicId, state, type, created } of messages) {
    if (!topicId || state !== MessageState.NEW || !MESSAGE_USER_TYPES.includes(type)) continue
    activity.set(topicId, Math.max(activity.get(topicId) ?? 0, Date.parse(created) || 0))
  }
}

/** By the moment at which a connection opened: the rooms whose history was fetched since. */
const followed = new WeakMap<Date, Set<string>>()

const follow = (opened: Date, roomId: string): void => {
  followed.set(opened, (followed.get(opened) ?? new Set()).add(roomId))
}

/** Nothing of the room was missed: its history is here, and frames brought what came later. */
export const isFollowed = ({ socket }: Api, roomId: string): boolean =>
  Boolean(socket?.lastOpened && followed.get(socket.lastOpened)?.has(roomId))

import type { DatabaseClient, Room } from "@/data/protocol"
import {
  chunkArray,
  isHIX,
  isPelno,
  MESSAGE_USER_TYPES,
  MessageState,
  nextTask,
  whenIdle,
} from "@/foundation"
import { ignoreUnreachable, reporting } from "@/platform/analytics"
import { type HttpPromise, isUnreachable } from "@/platform/http"
import type { Api } from "../Api"
import { beginHistory } from "../synchronisation/marks"
import { UNREAD_IN_ROOM } from "./filters"
import { rememberMessages, removeMissing } from "./missingMessages"
import { beginFetching, type ReadUntil } from "./reading"
import { storeReceived } from "./storeReceived"
import type { HistoryRequest, ReceivedMessage } from "./types"

/** The history of a room that the viewer only previews is fetched once. */
export const isFetchedPreview = ({ isPeeked, synced }: Room): boolean => isPeeked && Boolean(synced)

/** Fetches and stores the changed messages of a room, or all comments on one message. */
export const fetchHistory = (
  api: Api,
  {
    roomId,
    topicId,
    isCommentSync = false,
    isInBackground = false,
  }: HistoryRequest & { roomId: string },
): HttpPromise<ReceivedMessage[]> => {
  const { db } = api
  const { since, complete } = beginHistory(api, roomId)
  const fetching = beginFetching(api, roomId)
  const readUntil: ReadUntil = new Map()
  const modified = isCommentSync || !since ? undefined : includeUnread(db, roomId, since)
  const before = modified
    ? undefined
    : rememberMessages(db, isCommentSync ? { topicId } : { roomId })
  const storeFirst = (messages: ReceivedMessage[]) => {
    if (db.getById("Room", roomId)) db.safeBulkSave(() => storeReceived(db, messages, readUntil))
  }
  const request = api.http.getMessagesBySynced(
    roomId,
    // The messages of one topic would look like the only ones of the room.
    { topicId: (isCommentSync && topicId) || undefined, modified },
    storeFirst,
  )
  if (!isInBackground) api.newestHistory = request
  if (!isInBackground && (isPelno || isHIX))
    whenIdle(() =>
      api.syncProducts({ roomId }).catch(ignoreUnreachable("fetch the products of a room")),
    )

  const store = async ({ data = [] }: Awaited<typeof request>) => {
    const latestChange = findLatestChange(data)
    const storeAll = () => api.processSyncedMessages(data, { roomId, readUntil })
    // Without a starting time, the answer contains all messages that still exist.
    await (before ? removeMissing(db, before, data, storeAll) : storeAll())
    if (isCommentSync) return
    complete(latestChange)
    fetching.complete()
  }
  // The caller learns of a failed request.
  const fail = (failure: unknown) => {
    if (isUnreachable(failure) && !isCommentSync) fetching.fail()
  }
  request
    .then(store, fail)
    .catch(reporting("store the messages of a room"))
    .then(() => {
      if (api.newestHistory !== request) return
      // It contains all messages, which would take much memory.
      api.newestHistory = undefined
      if (db.connected) api.resolveMessagesSync()
    })
  return request
}

/**
 * Messages don't count as changed when the viewer reads them on another device. So those since the
 * oldest unread one are fetched again, unless that would repeat a long history each time.
 */
const includeUnread = (db: DatabaseClient, roomId: string, since: Date): Date => {
  const messages = db.getCollection("Message")
  const oldest = messages.filtered(`roomId == $0 AND ${UNREAD_IN_ROOM}`, roomId).min("created")
  if (!oldest || oldest >= since) return since
  const repeated = messages.filtered("roomId == $0 AND created >= $1", roomId, oldest)
  return repeated.length <= MOST_REPEATED ? oldest : since
}

const MOST_REPEATED = 200

/** In ms; 0 for an empty list. */
const findLatestChange = (messages: readonly ReceivedMessage[]): number =>
  messages.reduce((latest, { modified }) => Math.max(latest, Date.parse(modified) || 0), 0)

export type PageOptions = {
  roomId?: string
  updateTopicsActivity: boolean
  /** What the first part of the answer has shown, if that was stored before. */
  readUntil?: ReadUntil
}

export const storePage = async (
  db: DatabaseClient,
  /** Oldest first. */
  messages: readonly ReceivedMessage[],
  { roomId, updateTopicsActivity, readUntil = new Map() }: PageOptions,
): Promise<void> => {
  const activity = new Map<string, number>()
  const store = (slice: readonly ReceivedMessage[]) => {
    db.safeBulkSave(() => storeReceived(db, slice, readUntil))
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
  if (!updateTopicsActivity) return
  db.safeBulkSave(() => {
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

/** Collects the time of the newest message for each topic. */
const noteActivity = (activity: Map<string, number>, messages: readonly ReceivedMessage[]) => {
  for (const { topicId, state, type, created } of messages) {
    if (!topicId || state !== MessageState.NEW || !MESSAGE_USER_TYPES.includes(type)) continue
    activity.set(topicId, Math.max(activity.get(topicId) ?? 0, Date.parse(created) || 0))
  }
}

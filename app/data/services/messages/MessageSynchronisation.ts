import type { FeedPost, HttpClient, Message } from "@/data/protocol"
import { getMessageIdFromUUID, MESSAGE_USER_TYPES } from "@/foundation"
import type { Results } from "@/platform/database"
import type { HttpPromise } from "@/platform/http"
import type { Api } from "../Api"
import { storeReply } from "../storeReply"
import { StoredBefore } from "../synchronisation/StoredBefore"
import { fetchAppointments } from "./appointments"
import { FEED_LIFE, fetchFeed, isFeedStale } from "./feed"
import { fetchHistory, type PageOptions, storePage } from "./history"
import { storeReceived } from "./storeReceived"
import type { HistoryRequest, MessageScope, ReceivedMessage } from "./types"

/** Fetches messages, and the views and comments that belong to them. */
export class MessageSynchronisation {
  getMessageFromServer(
    this: Api,
    { uuid, roomId, topicId }: MessageScope & { uuid?: string | null },
  ): readonly [message?: Message, fetch?: () => HttpPromise<ReceivedMessage>] {
    if (!uuid || !roomId) return []
    const stored = this.db.getById("Message", getMessageIdFromUUID(uuid))
    return stored ? [stored] : [undefined, () => fetchMessage(this, uuid, roomId, topicId)]
  }

  syncMessage(
    this: Api,
    { uuid, roomId, topicId }: MessageScope & { uuid?: string | null },
  ): HttpPromise<ReceivedMessage> | Promise<void> {
    return uuid && roomId ? fetchMessage(this, uuid, roomId, topicId) : Promise.resolve()
  }

  /** Synchronises the messages of a room, or the comments on one message. */
  syncMessages(
    this: Api,
    { roomId, ...request }: HistoryRequest,
  ): HttpPromise<ReceivedMessage[]> | Promise<void> {
    if (!request.isInBackground) this.resolveMessagesSync(false)
    if (roomId) return fetchHistory(this, { roomId, ...request })
    this.resolveMessagesSync(true)
    return Promise.resolve()
  }

  /**
   * Stores messages received from the service. They are sorted from newest to oldest, and the list
   * is reversed in place.
   */
  async processSyncedMessages(
    this: Api,
    messages: ReceivedMessage[],
    { updateTopicsActivity = true, ...options }: Partial<PageOptions>,
  ): Promise<void> {
    // Old reminders are stored, but their appointments are not needed.
    const written = messages.filter(({ type }) => MESSAGE_USER_TYPES.includes(type))
    fetchAppointments(this, written)
    await storePage(this.db, messages.reverse(), { updateTopicsActivity, ...options })
  }

  syncCommentsCount(
    this: Api,
    { roomId, uuids = [] }: { roomId: string; uuids?: string[] },
  ): ReturnType<HttpClient["getCommentsCount"]> {
    const { db } = this
    const stored = db.getCollection("CommentsCount").filtered("roomId == $0", roomId)
    // Single messages are counted again after each change, so their last answer is always right.
    const before = uuids.length ? undefined : new StoredBefore(db, "CommentsCount", stored, "uuid")
    return storeReply(this.http.getCommentsCount({ roomId, uuids }), ({ data: counts = [] }) => {
      const modified = new Date()
      const received = new Set(counts.map(({ uuid }) => uuid))
      // Messages without comments are missing in the answer.
      const missing =
        before?.selectMissing(received).map(({ uuid }) => uuid) ??
        uuids.filter((uuid) => !received.has(uuid))
      const all = [...counts, ...missing.map((uuid) => ({ uuid, roomId, count: 0 }))]
      const current = before ? all.flatMap((count) => before.selectCurrent(count) ?? []) : all
      db.saveAll(
        "CommentsCount",
        current.map((count) => ({ ...count, modified })),
      )
    })
  }

  /** The service answers with an event that contains the numbers of views. */
  fetchMessagesViews(
    this: Api,
    { roomId, topicId, uuid, limit }: MessageScope & { uuid?: string | null; limit?: number },
  ): void {
    if (!roomId) throw new Error("Api::fetchMessagesViews - roomId is required")
    this.socket?.fetchMessagesViews({ roomId, uuid, limit }, `${roomId}|${topicId ?? ""}`)
  }

  /** Fetches the ids of the users who saw the message. */
  getMessageViewers(
    this: Api,
    { roomId, topicId, messageUUID }: MessageScope & { messageUUID?: string | null },
  ): ReturnType<HttpClient["getMessageViewers"]> {
    if (!messageUUID || !roomId) {
      throw new Error("Api::getMessageViewers - messageUUID & roomId are required fields")
    }
    const stored = this.db.getById("Message", getMessageIdFromUUID(messageUUID))
    return this.http.getMessageViewers(roomId, topicId || stored?.topicId || "", messageUUID)
  }

  /** Notifies the listeners whether the stored history is complete. */
  resolveMessagesSync(this: Api, isSynced = true): void {
    if (this.messagesSynced === isSynced) return
    this.messagesSynced = isSynced
    this.emitter.emit("onMessagesSynced", isSynced)
  }

  /** No screen uses this. */
  getFeedPosts(
    this: Api,
    { force = false }: { force?: boolean } = {},
  ): readonly [posts: Results<FeedPost>, fetch?: () => ReturnType<typeof fetchFeed>] {
    const now = new Date()
    const posts = this.db.getCollection("FeedPost")
    return isFeedStale(posts.max("synced"), force, now)
      ? [posts, () => fetchFeed(this, now)]
      : [posts]
  }

  /** No screen uses this. */
  removeOutDatedFeedPosts(this: Api, { force = false }: { force?: boolean } = {}): void {
    const posts = this.db.getCollection("FeedPost")
    const outdated = new Date(Date.now() - FEED_LIFE)
    this.db.deleteObject(force ? posts : posts.filtered("synced <= $0", outdated))
  }

  /** No screen uses this. */
  removeAllFeedPosts(this: Api): void {
    this.removeOutDatedFeedPosts({ force: true })
  }

  /** No screen uses this. */
  removeFeedPost(this: Api, uuid: string): void {
    this.db.deleteObject(this.db.getCollection("FeedPost").filtered("uuid == $0", uuid))
  }
}

const fetchMessage = (
  api: Api,
  uuid: string,
  roomId: string,
  topicId?: string | null,
): HttpPromise<ReceivedMessage> => {
  const { db } = api
  return storeReply(api.http.getMessageById(uuid, roomId, topicId ?? undefined), ({ data }) =>
    db.safeBulkSave(() => storeReceived(db, [data])),
  )
}

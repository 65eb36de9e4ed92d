import {
  type CommentsCount,
  type HttpClient,
  type Message,
  type MessageStatistic,
  type MessageSuggest,
  Query,
  type Topic,
} from "@/data/protocol"
import { EventTypes, groupBy, MessageState, SERVICE_TOPIC_IDS, SHOP_TOPIC_ID } from "@/foundation"
import { Analytics } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import type { HttpPromise } from "@/platform/http"
import type { Api } from "../Api"
import {
  asJSON,
  FOR_SALE,
  FOUND,
  LISTED,
  SENT,
  showing,
  UNREAD,
  UNREAD_IN_ROOM,
  WRITTEN,
} from "./filters"
import { findMessages } from "./findMessages"
import { isFetchedPreview } from "./history"
import type { MessageScope, ReceivedMessage } from "./types"

type Ids = { ids: readonly string[] }

/** Reads the stored messages. */
export class MessageQueries {
  /**
   * The visible messages of a topic or room, newest first. The request fetches the changes since
   * the last one.
   */
  getMessages(
    this: Api,
    { roomId, topicId, isCommentsSync }: MessageScope & { isCommentsSync?: boolean },
  ): readonly [
    messages?: Results<Message>,
    fetch?: () => HttpPromise<ReceivedMessage[]> | Promise<void>,
  ] {
    const room = roomId ? this.db.getById("Room", roomId) : undefined
    if (!room) return []

    const kind = topicId === SHOP_TOPIC_ID ? `${FOR_SALE} AND ` : ""
    const [scope, id] = scopeOf(this, { roomId, topicId })
    const filter = `${scope} AND ${kind}${LISTED} SORT(created DESC)`
    const messages = this.db.getCollection("Message").filtered(filter, id)
    if (isFetchedPreview(room)) return [messages]
    const fetch = () => {
      Analytics.logEvent(EventTypes.ENTER_COMMUNITY, { group_id: room.id })
      Analytics.logFBEvent(EventTypes.ENTER_COMMUNITY, { group_id: room.id })
      // Always synchronise all topics of the room, because `synced` applies to the whole room.
      return isCommentsSync
        ? this.syncMessages({ roomId, topicId, isCommentSync: true })
        : this.syncMessages({ roomId })
    }
    return [messages, fetch]
  }

  searchMessages(
    this: Api,
    { searchValue, roomId }: { searchValue: string; roomId?: string | null },
  ): readonly [messages: Results<Message>] {
    const query = roomId ? `AND ${Query.OR("roomId", [roomId])}` : ""
    const messages = this.db.fullTextSearch({
      collection: "Message",
      fieldNames: ["_content"],
      searchValue: asJSON(searchValue),
      additionalQuery: `${this.appendInactiveTopicFilter({ roomId, query })} AND ${FOUND}`,
    })
    return [messages.filtered("_content MATCHES[c] $0 SORT(created DESC)", showing(searchValue))]
  }

  /**
   * Searches the messages of all rooms, see `findMessages`. Only this way, users reach the notes in their
   * private room, which the list of rooms doesn't show.
   */
  findMessages(this: Api, { searchValue }: { searchValue: string }): AsyncGenerator<Message[]> {
    const filter = this.appendInactiveTopicFilter({ query: FOUND })
    return findMessages(this.db.getCollection("Message").filtered(filter), searchValue)
  }

  /**
   * The newest messages written by users, without comments. With `onlyRead`, only those of others that the
   * viewer has read.
   */
  getLastUserMessages(
    this: Api,
    {
      roomId,
      topicId,
      count = 1,
      onlyRead = false,
    }: MessageScope & { count?: number; onlyRead?: boolean },
  ): readonly [messages?: Results<Message>] {
    if (!roomId) return []
    const [scope, id] = scopeOf(this, { roomId, topicId })
    const read = onlyRead ? " AND read == true AND creatorId != $1" : ""
    const filter = `${scope}${read} AND ${WRITTEN} SORT(created DESC) LIMIT(${count})`
    return [this.db.getCollection("Message").filtered(filter, id, this.db.userId)]
  }

  getUnreadMessages(
    this: Api,
    { roomId, topicId }: MessageScope,
  ): readonly [messages?: Results<Message>] {
    if (!roomId) return []
    const [scope, id] = scopeOf(this, { roomId, topicId })
    const unread = isTopic(topicId) ? UNREAD : UNREAD_IN_ROOM
    return [this.db.getCollection("Message").filtered(`${scope} AND ${unread}`, id)]
  }

  hasUnreadMessages(this: Api, roomIds: readonly string[]): readonly [messages: Results<Message>] {
    const query = `(${Query.OR("roomId", roomIds)}) AND ${UNREAD_IN_ROOM}`
    return [this.db.getCollection("Message").filtered(this.appendInactiveTopicFilter({ query }))]
  }

  /** Includes unfollowed and deleted topics. */
  getUnreadMessagesV2(this: Api, { roomId, topicId }: MessageScope): number {
    const filter = isTopic(topicId)
      ? `${Query.OR("topicId", [topicId])} AND ${UNREAD}`
      : `${Query.OR("roomId", [roomId ?? ""])} AND ${UNREAD_IN_ROOM}`
    return this.db.getCollection("Message").filtered(filter).length
  }

  /** Only messages that were sent, oldest first. */
  getMessagesByIds(this: Api, { ids }: Ids): readonly [messages: Results<Message>] {
    return [selectByIds(this, ids, SENT)]
  }

  /** Oldest first. No screen uses this. */
  getAllMessagesByIds(this: Api, { ids }: Ids): readonly [messages: Results<Message>] {
    return [selectByIds(this, ids)]
  }

  /** Only messages that are waiting or have failed, oldest first. No screen uses this. */
  getNotSentMessagesByIds(this: Api, { ids }: Ids): readonly [messages: Results<Message>] {
    return [selectByIds(this, ids, '(state == "SENDING" OR state == "FAILED")')]
  }

  /** The messages of a room that contain photos, videos or files. Oldest first. */
  getMessagesWithFiles(
    this: Api,
    { roomId }: { roomId?: string | null },
  ): readonly [messages?: Results<Message>] {
    if (!roomId) return []
    const filter = `roomId == $0 AND type == "ATTACHMENT" AND ${FOUND} SORT(created ASC)`
    return [this.db.getCollection("Message").filtered(filter, roomId)]
  }

  /** The latest first. */
  getDraftMessages(
    this: Api,
    { roomId }: { roomId?: string | null },
  ): readonly [messages?: Results<Message>] {
    if (!roomId) return []
    const messages = this.db.getCollection("Message")
    const drafts = `roomId == $0 AND state == "${MessageState.DRAFT}" SORT(modified DESC)`
    return [messages.filtered(drafts, roomId)]
  }

  /** The drafts of all rooms, the latest first. Rows of a list share this query. */
  getAllDraftMessages(this: Api): readonly [messages: Results<Message>] {
    const drafts = `state == "${MessageState.DRAFT}" SORT(modified DESC)`
    return [this.db.getCollection("Message").filtered(drafts)]
  }

  getMessage(this: Api, { id }: { id?: string | null }): readonly [message?: Message] {
    return id ? [this.db.getById("Message", id)] : []
  }

  getCommentsCountPerMessage(this: Api, uuid?: string | null): readonly [count?: CommentsCount] {
    return uuid ? [this.db.getById("CommentsCount", uuid)] : []
  }

  getCommentsCount(
    this: Api,
    { roomId, shouldSync = false }: { roomId?: string | null; shouldSync?: boolean },
  ): readonly [
    counts?: Results<CommentsCount>,
    fetch?: () => ReturnType<HttpClient["getCommentsCount"]>,
  ] {
    if (!roomId) return []
    const counts = this.db.getCollection("CommentsCount").filtered("roomId == $0", roomId)
    return shouldSync ? [counts, () => this.syncCommentsCount({ roomId })] : [counts]
  }

  /**
   * The message itself, or its copy if it was moved to another topic. Returns nothing if it was
   * deleted, or if the viewer can't open its topic.
   */
  getVisibleMessage(this: Api, { id }: { id: string }): Message | undefined {
    const { db } = this
    const message = db.getById("Message", id)
    if (!message) return undefined
    const { roomId, creatorId, created } = message
    const scope = this.appendInactiveTopicFilter({ roomId, query: "roomId == $0" })
    return db
      .getCollection("Message")
      .filtered(`${scope} AND creatorId == $1 AND ${LISTED}`, roomId, creatorId)
      .snapshot()
      .find((shown) => shown === message || shown.created.getTime() === created.getTime())
  }

  getMessageStatistic(
    this: Api,
    { uuid }: { uuid?: string | null },
  ): readonly [statistic?: MessageStatistic] {
    return uuid ? [this.db.getById("MessageStatistic", uuid)] : []
  }

  /** Suggested replies in the medical edition. No screen uses this. */
  getSuggestedMessage(this: Api): readonly [suggestions: Results<MessageSuggest>] {
    return [this.db.getCollection("MessageSuggest")]
  }

  /** Extends a query so that it excludes unfollowed and deleted topics. */
  appendInactiveTopicFilter(
    this: Api,
    { roomId, query }: { roomId?: string | null; query: string },
  ): string {
    const inactive = this.db
      .getCollection("Topic")
      .filtered('unfollowed == true OR state == "DELETED"')
    const topics = roomId ? (groupByRoom(inactive).get(roomId) ?? []) : inactive.snapshot()
    const ids = topics.map(({ id }) => id)
    return ids.length ? `${query} AND (${Query.AND("topicId", ids, "!=")})` : query
  }
}

/**
 * Groups the topics of all rooms at once, because a separate query for each room would slow down the
 * rooms list.
 */
const groupByRoom = (results: Results<Topic>): ReadonlyMap<string, readonly Topic[]> => {
  // A change of the topics creates a new list.
  const topics = results.snapshot()
  const groups = groupedTopics.get(topics) ?? groupBy(topics, ({ roomId }) => roomId)
  groupedTopics.set(topics, groups)
  return groups
}

const groupedTopics = new WeakMap<readonly Topic[], ReadonlyMap<string, readonly Topic[]>>()

/** Service topics are views of the whole room, not topics. */
export const isTopic = (id?: string | null): id is string =>
  Boolean(id) && !SERVICE_TOPIC_IDS.includes(id!)

/**
 * Returns a filter and the value of its placeholder. All rooms share the same filter that way, so it is
 * parsed only once.
 */
export const scopeOf = (
  api: Api,
  { roomId, topicId }: MessageScope,
): [filter: string, id: string] =>
  isTopic(topicId)
    ? ["topicId == $0", topicId]
    : [api.appendInactiveTopicFilter({ roomId, query: "roomId == $0" }), roomId ?? ""]

const selectByIds = (api: Api, ids: readonly string[], condition?: string): Results<Message> => {
  const filter = `(${Query.OR("id", ids)})${condition ? ` AND ${condition}` : ""}`
  return api.db.getCollection("Message").filtered(`${filter} SORT(created ASC)`)
}

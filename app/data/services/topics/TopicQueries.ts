/*
 * Turns questions about topics into filters on the stored `Topic` collection. The methods that
 * return a `ReaderPair` give an empty one while the id they need is missing, so a caller can ask
 * before it knows its room. Those that take a `TopicsType` share `listing`, which adds the
 * condition for active or inactive topics.
 */
import { Query, type Topic } from "@/data/protocol"
import { getTopicDisplayName, TopicsType, TopicType, topicState } from "@/foundation"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { ReaderPair } from "../ReaderPair"

type Id = string | null
type Ids = readonly string[] | null

/**
 * Reads the stored topics. They are synchronised with their rooms, so there is nothing to fetch.
 */
export class TopicQueries {
  /** Without topics of comments. */
  getTopicsByRoom(
    this: Api,
    { roomId, type }: { roomId?: Id; type?: TopicsType },
  ): ReaderPair<Results<Topic>> {
    if (!roomId) return []
    const filter = `roomId == $0 AND type == $1${listing(type)} SORT(lastActivity DESC)`
    return [this.db.getCollection("Topic").filtered(filter, roomId, TopicType.Standard)]
  }

  /** Including topics of comments. */
  getTopicsByRooms(
    this: Api,
    { roomIds, type }: { roomIds?: Ids; type?: TopicsType },
  ): ReaderPair<Results<Topic>> {
    if (!roomIds) return []
    const filter = `(${Query.OR("roomId", roomIds)})${listing(type)} SORT(lastActivity DESC)`
    return [this.db.getCollection("Topic").filtered(filter)]
  }

  getTopic(this: Api, { id }: { id?: Id }): ReaderPair<Topic> {
    return id ? [this.db.getById("Topic", id)] : []
  }

  /**
   * Neither state nor `unfollowed` is checked, so deleted and unfollowed topics are found by their
   * ids, too.
   */
  getTopics(this: Api, { ids }: { ids?: Ids }): ReaderPair<Results<Topic>> {
    if (!ids?.length) return []
    const filter = `(${Query.OR("id", ids)}) SORT(lastActivity DESC)`
    return [this.db.getCollection("Topic").filtered(filter)]
  }

  /** No screen uses this. */
  getUnfollowedTopicsByRoom(this: Api, { roomId }: { roomId?: Id }): ReaderPair<Results<Topic>> {
    if (!roomId) return []
    // A topic that is both unfollowed and deleted is left to `getDeletedTopicsByRoom`.
    const filter = "roomId == $0 AND unfollowed == true AND state != $1"
    return [this.db.getCollection("Topic").filtered(filter, roomId, topicState.DELETED)]
  }

  /** No screen uses this. */
  getDeletedTopicsByRoom(this: Api, { roomId }: { roomId?: Id }): ReaderPair<Results<Topic>> {
    if (!roomId) return []
    const topics = this.db.getCollection("Topic")
    return [topics.filtered("roomId == $0 AND state == $1", roomId, topicState.DELETED)]
  }

  /** Finds topics by the name that the viewer sees. Topics of comments all have the same. */
  searchTopics(this: Api, { searchValue }: { searchValue: string }): Topic[] {
    const searched = searchValue.toLowerCase()
    const filter = "type == $0 AND state != $1 AND unfollowed == false SORT(lastActivity DESC)"
    const topics = this.db.getCollection("Topic")
    // The displayed name is computed from the stored one, so the names are compared here and not
    // in the filter. "GEN" finds a topic shown as "General", and an empty search finds all that
    // pass the filter.
    return [...topics.filtered(filter, TopicType.Standard, topicState.DELETED)].filter(({ name }) =>
      getTopicDisplayName(name).toLowerCase().includes(searched),
    )
  }

  /** The topic of the comments on the message with this uuid. */
  getCommentTopic(
    this: Api,
    { roomId, pinnedMessage }: { roomId: string; pinnedMessage: string },
  ): Topic | undefined {
    // Standard topics use `pinnedMessage` for the message pinned in them, so without the type this
    // could return such a topic.
    return this.db
      .getCollection("Topic")
      .filtered(
        "roomId == $0 AND type == $1 AND pinnedMessage == $2 AND state != $3",
        roomId,
        TopicType.Comment,
        pinnedMessage,
        topicState.DELETED,
      )
      .at(0)
  }
}

/**
 * The state is written into the text instead of passed as an argument, so this fits behind filters
 * with any number of `$` arguments.
 */
const listing = (type?: TopicsType): string => {
  if (type === TopicsType.ACTIVE)
    return ` AND unfollowed == false AND state == "${topicState.ACTIVE}"`
  // Without the parentheses, the OR would also let in topics of other rooms.
  if (type === TopicsType.INACTIVE)
    return ` AND (unfollowed == true OR state != "${topicState.ACTIVE}")`
  // Without a type nothing is excluded, not even deleted topics.
  return ""
}

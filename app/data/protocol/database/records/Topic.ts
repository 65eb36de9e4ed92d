import type { TopicType, topicState } from "@/foundation"
import { boolean, date, recordClass, text } from "@/platform/database"

/** A topic of a room. The comments on a message are a topic too. */
export class Topic extends recordClass("Topic", "id", {
  id: text(),
  created: date(),
  modified: date(),
  /** When views and reactions were last brought up to date. */
  synced: date({ default: "1970-01-01T00:00:00.000Z" }),
  /** When the latest message came. */
  lastActivity: date({ optional: true }),
  name: text({ indexed: true }),
  state: text<topicState>({ optional: true }),
  creatorId: text({ indexed: true }),
  roomId: text({ indexed: true }),
  /** The address that opens the topic. Absent until somebody asks for it. */
  link: text({ optional: true }),
  /** The viewer wants no notifications. */
  muted: boolean({ default: false }),
  /** Nobody may post. */
  isLocked: boolean({ default: false }),
  unfollowed: boolean({ default: false }),
  /** Uuid of the pinned message; in a thread of comments, of the message they belong to. */
  pinnedMessage: text({ optional: true, indexed: true }),
  type: text<TopicType>(),
}) {
  post(): void {
    this.lastActivity ??= this.created
  }
}

/**
 * What a chat shows: a topic, the view of a whole room or the room's shop. Those two are no records
 * and have only an id, one of `SERVICE_TOPIC_IDS`.
 */
export type ShownTopic = Pick<Topic, "id"> & Partial<Topic>

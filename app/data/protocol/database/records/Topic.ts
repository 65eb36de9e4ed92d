import type { TopicType, topicState } from "@/foundation"
import { boolean, date, recordClass, text } from "@/platform/database"
import type { SyncMark } from "../SyncMark"

/** A topic of a room. The comments on a message are a topic too. */
export class Topic extends recordClass("Topic", "id", {
  id: text(),
  created: date(),
  modified: date(),
  /** Until when the reactions and payments are complete. The epoch if unknown. */
  synced: date<SyncMark>({ default: "1970-01-01T00:00:00.000Z" }),
  /** The time of the last message. */
  lastActivity: date({ optional: true }),
  /**
   * The uuid of the last message that the viewer has read on this device, until the service surely knows
   * it. See `reading.ts`.
   */
  readUuid: text({ optional: true }),
  name: text({ indexed: true }),
  state: text<topicState>({ optional: true }),
  creatorId: text({ indexed: true }),
  roomId: text({ indexed: true }),
  /** The link to the topic. Absent until it is requested for the first time. */
  link: text({ optional: true }),
  /** The viewer has turned off notifications. */
  muted: boolean({ default: false }),
  /** Only the creator, the admins and the assistants of the room can write in the topic. */
  isLocked: boolean({ default: false }),
  /** The viewer has unfollowed the topic, which hides it and its messages. */
  unfollowed: boolean({ default: false }),
  /** The uuid of the pinned message. In a topic of comments, the uuid of the commented message. */
  pinnedMessage: text({ optional: true, indexed: true }),
  type: text<TopicType>(),
}) {
  post(): void {
    this.lastActivity ??= this.created
  }
}

/**
 * The topic that a chat shows. For the view of the whole room and for the shop there is no record.
 * They only have an id, which is one of `SERVICE_TOPIC_IDS`.
 */
export type ShownTopic = Pick<Topic, "id"> & Partial<Topic>

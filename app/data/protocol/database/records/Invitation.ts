import { RoomType } from "@/foundation"
import { boolean, recordClass, text } from "@/platform/database"

/** An unanswered invitation of the viewer to a room or topic. */
export class Invitation extends recordClass("Invitation", "id", {
  id: text(),
  roomId: text({ indexed: true }),
  /** This and the next two fields belong to the room. */
  name: text({ optional: true, indexed: true }),
  image: text({ optional: true }),
  type: text<RoomType>({ default: RoomType.GROUP, indexed: true }),
  /** Who sent the invitation. */
  creatorId: text({ indexed: true }),
  /** This and the next two fields belong to the room. */
  isFree: boolean({ default: true, indexed: true }),
  isOfficial: boolean({ default: false, indexed: true }),
  opened: boolean({ default: true, indexed: true }),
  topicId: text({ optional: true, indexed: true }),
  topicName: text({ optional: true }),
}) {}

import { RoomType } from "@/foundation"
import { boolean, recordClass, text } from "@/platform/database"

/** The viewer is invited to a room or topic and has not answered yet. */
export class Invitation extends recordClass("Invitation", "id", {
  id: text(),
  roomId: text({ indexed: true }),
  /** This and the next two are the room's. */
  name: text({ optional: true, indexed: true }),
  image: text({ optional: true }),
  type: text<RoomType>({ default: RoomType.GROUP, indexed: true }),
  /** Who sent the invitation. */
  creatorId: text({ indexed: true }),
  /** This and the next two are the room's. */
  isFree: boolean({ default: true, indexed: true }),
  isOfficial: boolean({ default: false, indexed: true }),
  opened: boolean({ default: true, indexed: true }),
  topicId: text({ optional: true, indexed: true }),
  topicName: text({ optional: true }),
}) {}

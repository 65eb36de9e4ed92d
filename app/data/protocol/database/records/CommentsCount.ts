import { date, integer, recordClass, text } from "@/platform/database"

export class CommentsCount extends recordClass("CommentsCount", "uuid", {
  /** The uuid of the commented message. */
  uuid: text(),
  roomId: text(),
  count: integer(),
  /** When the count was last fetched or changed. */
  modified: date(),
}) {}

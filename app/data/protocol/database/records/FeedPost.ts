import { date, recordClass, text } from "@/platform/database"

/** A message shown in the viewer's feed. */
export class FeedPost extends recordClass("FeedPost", "id", {
  /** The id of the message. */
  id: text(),
  uuid: text({ indexed: true }),
  roomId: text({ indexed: true }),
  /** When it was fetched. Posts leave the feed after seven days. */
  synced: date(),
}) {}

import { boolean, integer, recordClass, text, textList } from "@/platform/database"

/** How often one emoji was given to one message. */
export class Reaction extends recordClass("Reaction", "id", {
  /** `<messageUUID>|<content>` */
  id: text(),
  roomId: text({ indexed: true }),
  messageUUID: text({ indexed: true }),
  /** The emoji. */
  content: text({ indexed: true }),
  count: integer({ default: 0 }),
  /** The viewer gave it too. */
  own: boolean({ default: false, indexed: true }),
  /** Ids of those who gave it. */
  members: textList(),
}) {}

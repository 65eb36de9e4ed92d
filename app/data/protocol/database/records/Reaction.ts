import { boolean, integer, recordClass, text, textList } from "@/platform/database"

/** The number of times that a message got a certain reaction. */
export class Reaction extends recordClass("Reaction", "id", {
  /** `<messageUUID>|<content>` */
  id: text(),
  roomId: text({ indexed: true }),
  messageUUID: text({ indexed: true }),
  /** The emoji. */
  content: text({ indexed: true }),
  count: integer({ default: 0 }),
  /** The viewer is one of these users. */
  own: boolean({ default: false, indexed: true }),
  /**
   * The place in the service's list, so that all devices show the same order. A new reaction comes
   * last until the service answers.
   */
  position: integer({ default: Number.MAX_SAFE_INTEGER }),
  /** Ids of the users who reacted with it. */
  members: textList(),
  /**
   * How often the viewer has toggled it since the service has last confirmed its state. If this isn't
   * 0, the service may have another state.
   */
  toggles: integer({ default: 0 }),
}) {}

import { boolean, double, integer, recordClass, text } from "@/platform/database"

/**
 * The views and payments of a message. They are stored separately, because they change more often
 * than the message.
 */
export class MessageStatistic extends recordClass("MessageStatistic", "uuid", {
  /** The uuid of the message. */
  uuid: text(),
  roomId: text({ indexed: true }),
  paymentCount: integer({ default: 0 }),
  paymentAmount: double({ default: 0 }),
  views: integer({ default: 0 }),
  /** The viewer has paid for the message, which unlocks a paid post, or given a tip or gift. */
  isDonated: boolean({ default: false }),
  /** What the viewer has paid for this post. Shown above it once it is unlocked. */
  donatedAmount: double({ optional: true }),
  /** What the viewer has paid for the message in US dollars. Absent if they haven't. */
  myAmount: double({ optional: true }),
  /** `paymentAmount` in thousandths of a bitcoin. */
  paymentMbtc: double({ optional: true }),
  /** `myAmount` in thousandths of a bitcoin. */
  myMbtcAmount: double({ optional: true }),
}) {}

import { boolean, double, integer, recordClass, text } from "@/platform/database"

/** Views and payments of a message: they change while the message does not. */
export class MessageStatistic extends recordClass("MessageStatistic", "uuid", {
  /** The message's. */
  uuid: text(),
  roomId: text({ indexed: true }),
  paymentCount: integer({ default: 0 }),
  paymentAmount: double({ default: 0 }),
  views: integer({ default: 0 }),
  /** The viewer has paid for it, tipped it or gifted it; a paid post is then unlocked. */
  isDonated: boolean({ default: false }),
  donatedAmount: double({ optional: true }),
  /** What the viewer paid. */
  myAmount: double({ optional: true }),
  /** `paymentAmount` in thousandths of a bitcoin. */
  paymentMbtc: double({ optional: true }),
  /** `myAmount` in thousandths of a bitcoin. */
  myMbtcAmount: double({ optional: true }),
}) {}

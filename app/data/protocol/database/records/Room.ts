import { PaymentRule, RoomSize, RoomType } from "@/foundation"
import { boolean, date, integer, link, recordClass, text, textList } from "@/platform/database"
import type { Message } from "./Message"

/** A group, a channel, a direct chat or another kind of room. */
export class Room extends recordClass("Room", "id", {
  id: text(),
  created: date(),
  modified: date(),
  /**
   * When the room's own data was last brought up to date; the service sends what changed since.
   * Set to the epoch to receive the whole room again.
   */
  metaSynced: date(),
  /** When the room's history was last brought up to date. Cleared to fetch all of it again. */
  synced: date({ optional: true }),
  /**
   * Up to when the people of the room are known: what `synced` was when the service last told who
   * has changed. Absent until then.
   */
  peopleSynced: date({ optional: true }),
  /** The same for what the room sells. */
  productsSynced: date({ optional: true }),
  /** Orders the lists of rooms. */
  lastActivity: date({ optional: true }),
  name: text({ optional: true, indexed: true }),
  image: text({ optional: true }),
  type: text<RoomType>({ default: RoomType.GROUP, indexed: true }),
  creatorId: text({ indexed: true }),
  /** Ids of the administrators. */
  admins: textList(),
  /** Ids of the members. */
  members: textList(),
  /** Ids of the members who hold a subscription. */
  subscribers: textList(),
  /** Ids of the assistants. */
  assistants: textList(),
  /** Ids of the members who were banned. */
  banned: textList({ nullElements: true }),
  membersCount: integer({ default: 1 }),
  /** The readable end of the room's address, chosen by its creator. */
  linkAlias: text({ optional: true, indexed: true }),
  /** The address that opens the room. Absent until somebody asks for it. */
  link: text({ optional: true }),
  /** Ids of the room's topics. */
  topics: textList(),
  isFree: boolean({ default: true }),
  isOfficial: boolean({ default: false }),
  /** Whether anybody may join, as `roomOpeningType` tells. */
  opened: boolean({ default: true }),
  /** Who may enter. */
  paymentRule: text<PaymentRule>({ default: PaymentRule.FREE, indexed: true }),
  /** The viewer wants no notifications. */
  muted: boolean({ default: false }),
  paidLikesOn: boolean({ default: false }),
  donationsOn: boolean({ default: false }),
  commentsOn: boolean({ default: false }),
  /** Thanks a donor. `DEFAULT_DONATION_MESSAGE` stands for the text in the reader's language. */
  donationMessage: text({ optional: true }),
  hasActiveSubscriptionPlan: boolean({ default: false }),
  /** Only the creator and the administrators may create topics. */
  isTopicCreationRestricted: boolean({ default: false }),
  /** Listed among the rooms to discover. */
  isPublic: boolean({ default: false }),
  /** One of the rooms that the service gives to everybody. */
  isDefault: boolean({ default: false }),
  /** The viewer looks into the room without being a member. */
  isPeeked: boolean({ default: false }),
  description: text({ optional: true }),
  lastMessage: link<Message>("Message"),
  /** Sent back when the members are brought up to date. */
  size: text<RoomSize>({ default: RoomSize.SMALL }),
  /** Ids of the categories under which the room can be discovered. */
  categories: textList(),
}) {
  /** A new last message counts as activity. */
  post(): void {
    const latest = this.lastMessage?.created
    if (latest && (!this.lastActivity || latest > this.lastActivity)) this.lastActivity = latest
  }
}

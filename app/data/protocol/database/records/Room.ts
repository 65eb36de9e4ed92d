import { PaymentRule, RoomSize, RoomType } from "@/foundation"
import { boolean, date, integer, link, recordClass, text, textList } from "@/platform/database"
import type { SyncMark } from "../SyncMark"
import type { Message } from "./Message"

/** A group, a channel, a direct chat or another kind of room. */
export class Room extends recordClass("Room", "id", {
  id: text(),
  created: date(),
  modified: date(),
  /** Until when the room itself and its topics are complete. The epoch if unknown. */
  metaSynced: date<SyncMark>({ default: new Date(0) }),
  /** Until when the messages are complete. Absent if unknown. */
  synced: date<SyncMark>({ optional: true }),
  /**
   * Until when the recent messages are complete, in a room that has never been opened on this device.
   * `synced` replaces it.
   */
  recentSynced: date<SyncMark>({ optional: true }),
  /** What the viewer was allowed to read when the messages were fetched, see `accessOf`. */
  syncedAccess: text({ optional: true }),
  /** Until when the members are complete. */
  peopleSynced: date<SyncMark>({ optional: true }),
  /** Until when the products are complete. */
  productsSynced: date<SyncMark>({ optional: true }),
  /** Lists of rooms are sorted by this time. */
  lastActivity: date({ optional: true }),
  name: text({ optional: true, indexed: true }),
  image: text({ optional: true }),
  type: text<RoomType>({ default: RoomType.GROUP, indexed: true }),
  creatorId: text({ indexed: true }),
  /** Ids of the administrators. */
  admins: textList(),
  /** Ids of the members. In large rooms, the list is incomplete: see `membersCount`. */
  members: textList(),
  /** Ids of the members who hold a subscription. */
  subscribers: textList(),
  /** Ids of the assistants. */
  assistants: textList(),
  /** Ids of the members who were banned. */
  banned: textList({ nullElements: true }),
  membersCount: integer({ default: 1 }),
  /** The last part of the room's address, chosen by its creator. */
  linkAlias: text({ optional: true, indexed: true }),
  /** The link to the room. Absent until it is requested for the first time. */
  link: text({ optional: true }),
  /** Ids of the room's topics. */
  topics: textList(),
  isFree: boolean({ default: true }),
  isOfficial: boolean({ default: false }),
  /** Whether everybody may join, see `roomOpeningType`. */
  opened: boolean({ default: true }),
  /** Whether members have to pay. */
  paymentRule: text<PaymentRule>({ default: PaymentRule.FREE, indexed: true }),
  /** The viewer has turned off notifications. */
  muted: boolean({ default: false }),
  paidLikesOn: boolean({ default: false }),
  donationsOn: boolean({ default: false }),
  commentsOn: boolean({ default: false }),
  /**
   * The text that thanks a donor. `DEFAULT_DONATION_MESSAGE` is replaced by a default text in the
   * language of the reader.
   */
  donationMessage: text({ optional: true }),
  hasActiveSubscriptionPlan: boolean({ default: false }),
  /** Only the creator and the administrators may create topics. */
  isTopicCreationRestricted: boolean({ default: false }),
  /** Listed among the rooms to discover. */
  isPublic: boolean({ default: false }),
  /** One of the rooms in which every user is a member. */
  isDefault: boolean({ default: false }),
  /** The viewer previews the room without being a member. */
  isPeeked: boolean({ default: false }),
  description: text({ optional: true }),
  /** The newest message. Absent in a new room, and after the newest message was deleted. */
  lastMessage: link<Message>("Message"),
  /** Set by the service. In large rooms, `members` is incomplete. */
  size: text<RoomSize>({ default: RoomSize.SMALL }),
  /** Ids of the categories under which the room can be discovered. */
  categories: textList(),
}) {
  /** Ids of the members, including the banned ones and a creator who isn't in the lists. */
  get people(): Set<string> {
    const { creatorId, admins, members, subscribers, banned } = this
    const ids = new Set([creatorId, ...admins, ...members, ...subscribers])
    for (const id of banned) if (id) ids.add(id)
    return ids
  }

  /** Updates the activity when there is a new last message. */
  post(): void {
    const latest = this.lastMessage?.created
    if (latest && (!this.lastActivity || latest > this.lastActivity)) this.lastActivity = latest
  }
}

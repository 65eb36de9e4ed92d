/*
 * Checks the client's permissions against a table of situations, and then against the rules of the
 * local service. Each row changes some defaults of a room, topic or message, asks the permission
 * for six people with different roles, and compares the ids of those allowed with the expected
 * string. The same people then go through the service's counterpart, if there is one. That second
 * check is one-sided: the service may be more generous than the client, but not stricter.
 */
import { expect, test } from "vitest"
import {
  DEFAULT_TOPIC_ID,
  MessageType,
  PaymentRule,
  RoomSize,
  RoomType,
  TopicName,
  TopicType,
  topicState,
  UserType,
} from "@/foundation"
import * as service from "../../../service/permissions"
import { Store } from "../../../service/store/store"
import * as permissions from "./permissions"
import { isInTeam } from "./roles"

/**
 * These ids get their roles from the fields of `ROOM`, `TOPIC` and `MESSAGE`. `member` is in none
 * of them and so stands for somebody without a special role. The order matters, because the
 * expected strings list the ids in the same order.
 */
const PEOPLE = ["creator", "admin", "assistant", "member", "author", "banned"]
const { GROUP, CHANNEL, DIRECT, NOTIFICATION_CHANNEL } = RoomType

/** The creator isn't listed among the admins, as in some older rooms. */
const ROOM = {
  type: GROUP as RoomType,
  creatorId: "creator",
  admins: ["admin"],
  assistants: ["assistant"],
  banned: ["banned"],
  subscribers: ["author"],
  isPeeked: false,
  opened: true,
  size: RoomSize.SMALL as RoomSize,
  paymentRule: PaymentRule.PAID as PaymentRule,
  isTopicCreationRestricted: false,
  donationsOn: true,
  paidLikesOn: true,
}
/**
 * The topic and the message both belong to `author`, who is neither creator, admin nor assistant
 * of the room. Where a row allows the team and `author`, it shows the right to one's own topic or
 * message. `author` is also the room's subscriber, which `canSubscribe` and `canBan` depend on.
 */
const TOPIC = { id: "1", name: "Art", creatorId: "author", type: TopicType.Standard as TopicType }
const MESSAGE = {
  creatorId: "author",
  type: MessageType.TEXT as MessageType,
  paymentRule: PaymentRule.FREE as PaymentRule,
  isComment: false,
}

/**
 * The names are taken from the exports themselves. A new permission therefore fails the type check
 * until `AT_SERVICE` has an entry for it, either a rule of the service or null.
 */
const PERMISSIONS = { isInTeam, ...permissions }
type Permission = keyof typeof PERMISSIONS
/**
 * Holds only what differs from the defaults. `isLocked` and `state` are declared here because
 * `TOPIC` has neither: a topic without them counts as open and not deleted.
 */
type Changes = {
  room?: Partial<typeof ROOM>
  topic?: Partial<typeof TOPIC> & { isLocked?: boolean; state?: topicState }
  message?: Partial<typeof MESSAGE>
  isPaidFor?: boolean
  member?: { id: string }
}

/**
 * The local service checks the same permissions under these names. Those with null are no permissions
 * there: it checks the request in another way, or nothing depends on them but the screens.
 */
const AT_SERVICE: Record<Permission, object | null> = {
  canInvite: service.invite,
  canDescribeRoom: service.describeRoom,
  canSwitchRoomComments: service.switchCommentsOfRoom,
  canRestrictTopics: service.configureRoom,
  canListInProfile: service.configureRoom,
  canMonetize: service.configureRoom,
  canLeaveRoom: service.takePart,
  canManageMembers: service.ownRoom,
  canBan: service.ban,
  canCloseRoom: service.ownRoom,
  canSell: service.sell,
  canSeeReaders: service.seeReaders,
  canCreateTopic: service.createTopic,
  canWrite: service.write,
  canPinMessage: service.pinMessage,
  canLockTopic: service.lockTopic,
  canRestoreTopics: service.restoreTopic,
  canDeleteTopic: service.changeTopic,
  canEditMessage: service.editMessage,
  canMoveMessage: service.moveMessage,
  canDeleteMessage: service.deleteMessage,
  canSwitchComments: service.switchCommentsOfMessage,
  canSeeMonetization: service.seeEarnings,
  canSeeBuyers: service.seeBuyers,
  canManageShop: service.sell,
  isInTeam: null,
  canCreateOffice: null,
  canWritePrivately: null,
  canOfferAppointments: null,
  canSubscribe: null,
  canSeeMemberDetails: null,
  canDonate: null,
  canMention: null,
  canSeeTips: null,
  canTip: null,
}

const channel = { room: { type: CHANNEL } }
const direct = { room: { type: DIRECT } }
/**
 * `member` becomes the creator of this room, while `admin` and `assistant` keep their roles. The
 * id `creator` then has no role in it.
 */
const notifications = { room: { type: NOTIFICATION_CHANNEL, creatorId: "member" } }
const locked = { topic: { isLocked: true } }
const comments = { topic: { type: TopicType.Comment } }
/**
 * Tells the assistant from the admin: the assistant may edit the creator's messages, the admin may
 * not.
 */
const ofCreator = { message: { creatorId: "creator" } }

/**
 * Both strings keep the order of `PEOPLE`, since they are compared with ids joined in that order.
 * `banned` is in neither.
 */
const TEAM = "creator admin assistant"
const EVERYBODY = `${TEAM} member author`

// The first two values of a row make the title of its test. Several permissions have a row with
// the defaults and others with one change, so that the difference shows the rule:
// `canDeleteMessage` allows the team and `author` in a topic, but for a paid post `author` drops
// out and the team remains.
test.each<[Permission, string, Changes, allowed: string]>([
  ["isInTeam", "a group", {}, TEAM],
  ["isInTeam", "the notification channel", notifications, ""],
  ["canInvite", "the private notes", { room: { type: RoomType.PRIVATE } }, ""],
  ["canInvite", "an open room", {}, EVERYBODY],
  ["canInvite", "a closed room", { room: { opened: false } }, TEAM],
  ["canInvite", "a direct room", direct, ""],
  ["canDescribeRoom", "a group", {}, "creator admin"],
  ["canDescribeRoom", "a direct room", direct, ""],
  ["canSwitchRoomComments", "a group", {}, TEAM],
  ["canSwitchRoomComments", "a direct room", direct, ""],
  ["canRestrictTopics", "a group", {}, "creator assistant"],
  ["canRestrictTopics", "a channel", channel, ""],
  ["canListInProfile", "an open room", {}, "creator assistant"],
  ["canListInProfile", "a closed room", { room: { opened: false } }, ""],
  ["canSeeMonetization", "a group", {}, "creator admin"],
  ["canSeeMonetization", "a support room", { room: { type: RoomType.SUPPORT } }, ""],
  ["canMonetize", "a group", {}, "creator assistant"],
  ["canMonetize", "a direct room", direct, ""],
  ["canSubscribe", "a room that has subscribers", {}, "author"],
  [
    "canSubscribe",
    "a room for subscribers",
    { room: { paymentRule: PaymentRule.SUBSCRIPTION } },
    "assistant member author",
  ],
  ["canLeaveRoom", "a group", {}, "admin assistant member author"],
  ["canLeaveRoom", "a direct room", direct, EVERYBODY],
  ["canLeaveRoom", "the notification channel", notifications, ""],
  ["canManageMembers", "a group", {}, "creator"],
  ["canManageMembers", "a direct room", direct, ""],
  ["canBan", "a member", {}, "creator"],
  ["canBan", "a subscriber", { member: { id: "author" } }, ""],
  ["canBan", "the creator", { member: { id: "creator" } }, ""],
  ["canSeeMemberDetails", "a group", {}, "creator admin"],
  ["canCloseRoom", "a group", {}, "creator"],
  ["canCloseRoom", "a direct room", direct, ""],
  ["canSell", "a room with paid posts", {}, "creator admin"],
  ["canSell", "a free room", { room: { paymentRule: PaymentRule.FREE } }, ""],
  ["canManageShop", "a group", {}, TEAM],
  ["canSeeBuyers", "a group", {}, TEAM],
  ["canSeeReaders", "a small group", {}, EVERYBODY],
  ["canSeeReaders", "a large group", { room: { size: RoomSize.LARGE } }, TEAM],
  ["canSeeReaders", "a channel", channel, TEAM],
  ["canMention", "a channel", channel, "creator admin"],
  ["canCreateTopic", "a group", {}, EVERYBODY],
  [
    "canCreateTopic",
    "a restricted group",
    { room: { isTopicCreationRestricted: true } },
    "creator admin",
  ],
  ["canCreateTopic", "a channel", channel, "creator admin"],
  ["canCreateTopic", "the notification channel", notifications, ""],

  ["canWrite", "a topic", {}, EVERYBODY],
  ["canWrite", "a locked topic", locked, TEAM],
  ["canWrite", "a deleted topic", { topic: { state: topicState.DELETED } }, ""],
  ["canWrite", "a channel", channel, TEAM],
  ["canWrite", "comments in a channel", { ...channel, ...comments }, EVERYBODY],
  ["canWrite", "the notification channel", notifications, ""],
  ["canWrite", "a room that the viewer hasn't joined", { room: { isPeeked: true } }, ""],
  ["canPinMessage", "a topic", {}, TEAM],
  ["canPinMessage", "comments", comments, ""],
  ["canPinMessage", "the view of a whole room", { topic: { id: DEFAULT_TOPIC_ID } }, ""],
  ["canLockTopic", "a group", {}, "creator admin"],
  ["canLockTopic", "a channel", channel, ""],
  ["canRestoreTopics", "a group", {}, "creator admin"],
  ["canRestoreTopics", "the notification channel", notifications, ""],
  ["canDeleteTopic", "a topic", {}, "creator admin author"],
  ["canDeleteTopic", "the general topic", { topic: { name: TopicName.GENERAL } }, ""],

  ["canEditMessage", "a topic", {}, "author"],
  ["canEditMessage", "a locked topic", locked, ""],
  ["canEditMessage", "the creator's message", ofCreator, "creator assistant"],
  ["canMoveMessage", "a topic", {}, `${TEAM} author`],
  ["canMoveMessage", "a locked topic", locked, TEAM],
  ["canMoveMessage", "a message that was paid for", { isPaidFor: true }, ""],
  ["canDeleteMessage", "a topic", {}, `${TEAM} author`],
  ["canDeleteMessage", "a paid post", { message: { paymentRule: PaymentRule.PAID } }, TEAM],
  ["canDeleteMessage", "a message that was paid for", { isPaidFor: true }, ""],
  ["canDeleteMessage", "a direct room", direct, "author"],
  ["canSwitchComments", "a message", {}, `${TEAM} author`],
  ["canSwitchComments", "a comment", { message: { isComment: true } }, ""],
  ["canSeeTips", "a message", {}, "author"],
  ["canSeeTips", "the creator's message", ofCreator, "creator assistant"],
])("%s, %s", (permission, _, changes, allowed) => {
  // The changes replace whole fields and go into a new object, so the defaults stay the same for
  // the next row. With `locked`, for example, the topic is `TOPIC` plus `isLocked: true`.
  const room = { ...ROOM, ...changes.room }
  const topic = { ...TOPIC, ...changes.topic }
  const message = { ...MESSAGE, ...changes.message }
  const isPaidFor = Boolean(changes.isPaidFor)
  // The person whom the permission is about, as opposed to the viewer. `canBan` gives `creator`
  // for the default, but nobody may ban `author`, who is a subscriber.
  const member = changes.member ?? { id: "member" }
  // Every permission gets the same full set of arguments, whichever of them it reads. The viewers
  // are ordinary users, so the table says nothing about guests.
  const found = PEOPLE.filter((id) =>
    PERMISSIONS[permission]({
      viewer: { id, type: UserType.USER },
      room,
      topic,
      message,
      isPaidFor,
      member,
    }),
  )
  expect(found.join(" ")).toBe(allowed)

  // The service must allow everything that the client offers.
  const counterpart = AT_SERVICE[permission] as Parameters<typeof service.may>[0] | null
  // Without a counterpart the expected string is the whole test, as for `canSeeTips`.
  if (!counterpart) return
  // Puts the row into the shape that the service's rules read: `opened` becomes `isOpen`, and
  // everybody is a member. `ACTIVE` comes before the topic's own fields so that a row with
  // `DELETED` overrides it.
  const stored = {
    store: new Store(),
    room: { ...room, isOpen: room.opened, members: PEOPLE, closedFor: [] },
    topic: { state: topicState.ACTIVE, ...topic },
    message: { ...message, content: {} },
    member,
  }
  // The account has nothing but an id, so a role can only come from the room, topic or message.
  const isRefused = (id: string) =>
    !service.may(counterpart, {
      ...(stored as unknown as service.OfMessage),
      account: { id } as unknown as service.OfMessage["account"],
    })
  // Lists whom the client allows but the service refuses, so a failure names them. If the client
  // allowed `creator admin` and the service only `creator`, this would be `["admin"]`.
  expect(found.filter(isRefused)).toEqual([])
})

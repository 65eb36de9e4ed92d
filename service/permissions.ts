import {
  isPrivateOrDirectRoom,
  MessageType,
  PaymentRule,
  ProductType,
  RoomSize,
  RoomType,
  TopicName,
  TopicType,
  topicState,
  UserType,
} from "../app/foundation/constants/enums.ts"
import { asId } from "./http/fields.ts"
import { forbidden } from "./http/refusal.ts"
import type { Account, Message, Room, Topic } from "./store/records.ts"
import type { Store } from "./store/store.ts"

/**
 * Who may do what. The client hides forbidden actions, but the service must refuse them as well.
 *
 * Each permission lists the roles that have it, each with a condition. A user can have several
 * roles, and one that matches is enough. Banned users have no role at all.
 */
type Permission<Subject> = { refusal: string } & Partial<
  Record<Role, (subject: Subject) => boolean>
>

type Role =
  | "creator"
  | "admin"
  | "assistant"
  /** Everyone who belongs to the room, including the roles above. */
  | "member"
  /** Belongs to a direct room whose other member has blocked them. */
  | "blocked"
  | "invited"
  | "stranger"
  /** Belongs to the room and created the topic in question. */
  | "topicCreator"
  /** Belongs to the room and wrote the message in question. */
  | "author"

type InRoom = { store: Store; account: Account; room: Room }
type OfMember = InRoom & { member: Pick<Account, "id"> }
type InTopic = InRoom & { topic: Topic }
export type OfMessage = InTopic & { message: Message }

export const may = <Subject extends InRoom>(
  permission: Permission<Subject>,
  subject: Subject,
): boolean => rolesOf(subject).some((role) => permission[role]?.(subject))

export const demand = <Subject extends InRoom>(
  permission: Permission<Subject>,
  subject: Subject,
): void => {
  if (!may(permission, subject)) throw forbidden(permission.refusal)
}

const always = () => true
/** Direct rooms and private notes stay between those who are there already. */
const isShared = ({ room }: InRoom) => !isPrivateOrDirectRoom(room.type)
const isOpen = ({ room }: InRoom) => room.isOpen && COMMUNITIES.includes(room.type)
/** Only the service writes in notification channels. */
const isForPeople = ({ room }: InRoom) => room.type !== RoomType.NOTIFICATION_CHANNEL

/** Rooms that people can find and join. */
export const COMMUNITIES: readonly RoomType[] = [RoomType.GROUP, RoomType.CHANNEL]

/** The creator, the administrators and the assistants. */
const team = <Subject>(condition: (subject: Subject) => boolean) => ({
  creator: condition,
  admin: condition,
  assistant: condition,
})

// Rooms

/** Open rooms can be viewed before joining. */
export const lookIntoRoom: Permission<InRoom> = {
  refusal: "This room is closed",
  member: always,
  blocked: always,
  invited: always,
  stranger: isOpen,
}

export const joinRoom: Permission<InRoom> = {
  refusal: "This room can be joined by invitation only",
  invited: always,
  stranger: isOpen,
}

export const takePart: Permission<InRoom> = {
  refusal: "Only members may do this",
  member: always,
  blocked: always,
}

export const invite: Permission<InRoom> = {
  refusal: "Only administrators may invite here",
  ...team(isShared),
  member: (subject) => isShared(subject) && isForPeople(subject) && subject.room.isOpen,
}

/** Its name, picture, description, categories and link. */
export const describeRoom: Permission<InRoom> = {
  refusal: "Only administrators may change this",
  creator: isShared,
  admin: isShared,
}

export const switchCommentsOfRoom: Permission<InRoom> = {
  refusal: "Only administrators may change this",
  ...team(isShared),
}

/** Payment settings, who may create topics, and whether the creator's profile lists the room. */
export const configureRoom: Permission<InRoom> = {
  refusal: "Only the creator and their assistants may change this",
  creator: isShared,
  assistant: isShared,
}

/** Gives roles, bans members and closes the room. */
export const ownRoom: Permission<InRoom> = {
  refusal: "Only the creator may do this",
  creator: isShared,
}

/** Subscribers have paid for their stay. */
export const ban: Permission<OfMember> = {
  refusal: "Only the creator may ban members, except subscribers",
  creator: (subject) =>
    isShared(subject) &&
    subject.member.id !== subject.account.id &&
    !subject.room.subscribers.includes(subject.member.id),
}

export const sell: Permission<InRoom> = {
  refusal: "Only administrators may sell here",
  ...team(always),
}

export const seeEarnings: Permission<InRoom> = {
  refusal: "Only administrators may see this",
  ...team(always),
}

export const seeDonors: Permission<InRoom> = {
  refusal: "Only the creator and their assistants may see this",
  creator: always,
  assistant: always,
}

/** No role has this permission: rooms can only be made official when they are created. */
export const makeOfficial: Permission<InRoom> = { refusal: "This room can't become official" }

export const canCreateOfficialRoom = ({ type }: Account): boolean =>
  type === UserType.DOCTOR || type === UserType.CLINICAL_STAFF

// Topics

export const createTopic: Permission<InRoom> = {
  refusal: "Only administrators create topics here",
  creator: isForPeople,
  admin: isForPeople,
  member: ({ room }) => !ONE_WAY_TYPES.includes(room.type) && !room.isTopicCreationRestricted,
}

/** Starts the comment thread of a message. */
export const comment: Permission<InRoom> = {
  refusal: "You can't comment here",
  member: isForPeople,
}

/** In channels, members only comment; in a locked topic they only read. */
export const write: Permission<InTopic> = {
  refusal: "You can't write in this topic",
  ...team((subject) => isForPeople(subject) && isActive(subject)),
  member: (subject) =>
    isActive(subject) &&
    !subject.topic.isLocked &&
    isForPeople(subject) &&
    (subject.room.type !== RoomType.CHANNEL || subject.topic.type === TopicType.Comment),
}

const isActive = ({ topic }: InTopic) => topic.state === topicState.ACTIVE
/** A comment thread belongs to its message, not to the member who started it. */
const isStandard = ({ topic }: InTopic) => topic.type === TopicType.Standard
const isRemovable = (subject: InTopic) =>
  isStandard(subject) && isForPeople(subject) && subject.topic.name !== TopicName.GENERAL

const ONE_WAY_TYPES: readonly RoomType[] = [RoomType.CHANNEL, RoomType.NOTIFICATION_CHANNEL]

export const changeTopic: Permission<InTopic> = {
  refusal: "Only administrators or the topic's creator may do this",
  creator: isRemovable,
  admin: isRemovable,
  topicCreator: isRemovable,
}

/** Deleted topics are shown to administrators only. */
export const restoreTopic: Permission<InTopic> = {
  refusal: "Only administrators may do this",
  creator: isStandard,
  admin: isStandard,
}

export const lockTopic: Permission<InTopic> = {
  refusal: "Only administrators may do this",
  creator: isStandard,
  admin: isStandard,
}

export const pinMessage: Permission<InTopic> = {
  refusal: "Only administrators may do this",
  ...team(isStandard),
}

// Messages

export const react: Permission<OfMessage> = {
  refusal: "You can't react here",
  member: isForPeople,
}

/** Assistants may also edit the creator's messages. */
export const editMessage: Permission<OfMessage> = {
  refusal: "Only the author may change this",
  author: (subject) => may(write, subject),
  assistant: (subject) => isOfCreator(subject) && isWritten(subject) && may(write, subject),
}

/** Moving a message also requires permission to write in the new topic. */
export const moveMessage: Permission<OfMessage> = {
  refusal: "Only the author or an administrator may move this, until somebody pays for it",
  ...team((subject) => isWritten(subject) && isUnpaid(subject)),
  author: (subject) => !subject.topic.isLocked && isUnpaid(subject),
}

export const deleteMessage: Permission<OfMessage> = {
  refusal: "Only the author or an administrator may delete this, until somebody pays for it",
  ...team((subject) => isShared(subject) && isUnpaid(subject)),
  author: (subject) =>
    !subject.topic.isLocked &&
    subject.message.paymentRule === PaymentRule.FREE &&
    isUnpaid(subject),
  blocked: ({ account, message }) => message.creatorId === account.id,
}

export const switchCommentsOfMessage: Permission<OfMessage> = {
  refusal: "Only the author or an administrator may do this",
  ...team((subject) => isShared(subject) && !subject.message.isComment),
  author: (subject) => isShared(subject) && !subject.message.isComment,
}

/** Who has seen a message, and who reacted to it. */
export const seeReaders: Permission<OfMessage> = {
  refusal: "Only administrators may see this",
  ...team(always),
  member: ({ room }) => room.type !== RoomType.CHANNEL && room.size === RoomSize.SMALL,
}

/** Not needed by authors: they can always see their own earnings, even after leaving the room. */
export const seeTips: Permission<OfMessage> = {
  refusal: "Only the author may see this",
  assistant: (subject) => isOfCreator(subject),
}

export const seeBuyers: Permission<OfMessage> = {
  refusal: "Only the author or an administrator may see this",
  ...team(always),
}

const isOfCreator = ({ room, message }: OfMessage) => message.creatorId === room.creatorId

/** Types that users send. All others come from the service, for instance receipts and notices. */
export const WRITTEN_TYPES: readonly MessageType[] = [
  MessageType.TEXT,
  MessageType.ATTACHMENT,
  MessageType.VOICE,
  MessageType.SHOP_PRODUCT,
  MessageType.APPOINTMENT,
]

const isWritten = ({ message }: Pick<OfMessage, "message">) => WRITTEN_TYPES.includes(message.type)

/**
 * Messages that a user has paid for, or is paying for, can't be moved or deleted, and neither can red
 * envelopes.
 */
const isUnpaid = ({ store: { commerce }, message: { uuid, content } }: OfMessage) =>
  commerce.products.get(asId(content.productId))?.type !== ProductType.RED_ENVELOPE &&
  ![...commerce.payments.values()].some(
    ({ state, messageUuid }) =>
      messageUuid === uuid && (state === "PAID" || state === "PROCESSING"),
  )

// Roles

export const isBanned = (room: Room, { id }: Account): boolean => room.banned.includes(id)

export const isMember = (room: Room, account: Account): boolean =>
  room.members.includes(account.id) &&
  !isBanned(room, account) &&
  !room.closedFor.includes(account.id)

/** The people who run a room can also see its paid posts without paying. */
export const isInTeam = (room: Room, account: Account): boolean =>
  isMember(room, account) &&
  [room.creatorId, ...room.admins, ...room.assistants].includes(account.id)

const rolesOf = (subject: InRoom & Partial<OfMessage>): Role[] => {
  const { store, account, room, topic, message } = subject
  const { id, authOrigin } = account
  if (isBanned(room, account)) return []
  if (!isMember(room, account)) {
    const isInvited = [...store.invitations.values()].some(
      ({ roomId, recipient }) => roomId === room.id && recipient === authOrigin,
    )
    return [isInvited ? "invited" : "stranger"]
  }
  const isBlocked =
    room.type === RoomType.DIRECT &&
    room.members.some((member) => store.accounts.get(member)?.blockedUsers.has(id))
  if (isBlocked) return ["blocked"]
  const roles: Role[] = ["member"]
  if (room.creatorId === id) roles.push("creator")
  if (room.admins.includes(id)) roles.push("admin")
  if (room.assistants.includes(id)) roles.push("assistant")
  if (topic?.creatorId === id) roles.push("topicCreator")
  if (message?.creatorId === id && isWritten({ message })) roles.push("author")
  return roles
}

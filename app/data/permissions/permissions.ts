import type { Message, Room, ShownTopic, User } from "@/data/protocol"
import {
  ENABLE_MONETIZATION,
  GENERAL_TOPIC_NAME,
  isHIX,
  isOneOnOneAllowed,
  isPayPost,
  isPelno,
  isPrivateOrDirectRoom,
  isYulp,
  MessageType,
  PaymentRule,
  RoomSize,
  RoomType,
  SERVICE_TOPIC_IDS,
  SHOP_TOPIC_ID,
  TopicName,
  TopicType,
  topicState,
  UserType,
} from "@/foundation"
import { getRoles, type PersonInRoom, type Role } from "./roles"

/**
 * Defines a permission: the roles that have it, with a condition for each role. The viewer needs
 * only one of these roles. The service checks the same rules, so keep them equal. Otherwise screens
 * show buttons that lead to an error.
 */
const allow =
  <Subject extends InRoom>(conditions: Partial<Record<Role, (subject: Subject) => boolean>>) =>
  (subject: Subject): boolean =>
    getRoles(subject).some((role) => conditions[role]?.(subject))

export type InRoom = PersonInRoom & {
  room: Pick<
    Room,
    | "opened"
    | "size"
    | "paymentRule"
    | "subscribers"
    | "isTopicCreationRestricted"
    | "donationsOn"
    | "paidLikesOn"
  >
}

export type OfMember = InRoom & {
  /** The member to act on. */
  member: Pick<User, "id">
}

export type InTopic = InRoom & { topic: ShownTopic }

export type OfMessage = InTopic & {
  message: Pick<Message, "creatorId" | "type" | "paymentRule" | "isComment">
}

export type OfPaidMessage = OfMessage & {
  /**
   * A member has paid for the message, or it is a red envelope. Not part of the message's record:
   * the caller reads it from the message's statistic and product.
   */
  isPaidFor: boolean
}

const always = () => true
/** Direct chats and the viewer's private notes stay between those who are there already. */
const isShared = ({ room }: InRoom) => !isPrivateOrDirectRoom(room.type)
const isChannel = ({ room }: InRoom) => room.type === RoomType.CHANNEL
const isGroup = ({ room }: InRoom) => room.type === RoomType.GROUP
const isCommunity = (subject: InRoom) => isGroup(subject) || isChannel(subject)
/** Only the service writes to the notification channel. */
const isForPeople = ({ room }: InRoom) => room.type !== RoomType.NOTIFICATION_CHANNEL

/** The creator, the admins and the assistants have the same permission. */
const team = <Subject>(condition: (subject: Subject) => boolean) => ({
  creator: condition,
  admin: condition,
  assistant: condition,
})

// Rooms

/** Create an official office. Ordinary rooms can be created by every user. */
export const canCreateOffice = ({ viewer }: { viewer: Pick<User, "type"> }): boolean =>
  isYulp && (viewer.type === UserType.DOCTOR || viewer.type === UserType.CLINICAL_STAFF)

/**
 * Begin a direct chat from a user's profile. Lists of people offer a chat with everybody, and the service
 * may refuse it.
 */
export const canWritePrivately = ({
  viewer,
  member,
}: {
  viewer?: Person
  member: Person
}): boolean => member.oneOnOneAvailability !== false && isOneOnOneAllowed(member, viewer)

type Person = Partial<Pick<User, "type" | "isVerified" | "oneOnOneAvailability">>

/** Offer appointments. */
export const canOfferAppointments = ({ viewer }: { viewer?: Pick<User, "type"> }): boolean =>
  !isYulp || viewer?.type === UserType.DOCTOR

export const canInvite = allow<InRoom>({
  ...team(isShared),
  member: (subject) => isShared(subject) && isForPeople(subject) && subject.room.opened,
})

/** Change the name, picture, description, categories and link of a room. */
export const canDescribeRoom = allow<InRoom>({ creator: isShared, admin: isShared })

/** Allow or forbid comments in the whole room. */
export const canSwitchRoomComments = allow<InRoom>(team(isShared))

/** Decide whether only admins may create topics. */
export const canRestrictTopics = allow<InRoom>({ creator: isGroup, assistant: isGroup })

const isOpen = (subject: InRoom) => isShared(subject) && subject.room.opened

/** Decide whether the creator's profile lists the room. */
export const canListInProfile = allow<InRoom>({ creator: isOpen, assistant: isOpen })

const canEarn = (subject: InRoom) => ENABLE_MONETIZATION && isCommunity(subject)

/** See the payment settings. Admins can't change them. */
export const canSeeMonetization = allow<InRoom>({ creator: canEarn, admin: canEarn })

/** Switch paid features on and off, set prices, and see who has paid. */
export const canMonetize = allow<InRoom>({ creator: canEarn, assistant: canEarn })

/** Subscribe to the room, or manage an existing subscription. */
export const canSubscribe = allow<InRoom>({
  member: ({ room, viewer }) =>
    isPelno &&
    ![room.creatorId, ...room.admins].includes(viewer.id) &&
    (room.paymentRule === PaymentRule.SUBSCRIPTION || room.subscribers.includes(viewer.id)),
})

/** Leaving a direct room blocks the other user. Creators close their other rooms instead. */
export const canLeaveRoom = allow<InRoom>({
  member: (subject) =>
    isForPeople(subject) &&
    (subject.room.type === RoomType.DIRECT || subject.room.creatorId !== subject.viewer.id),
})

/** Give roles to members and take them away, and lift bans. */
export const canManageMembers = allow<InRoom>({ creator: isShared })

/** Subscribers have paid for their stay, so they can't be banned. */
export const canBan = allow<OfMember>({
  creator: (subject) =>
    isShared(subject) &&
    subject.member.id !== subject.viewer.id &&
    !subject.room.subscribers.includes(subject.member.id),
})

/** See in the list of members who assists the creator, and which plan a subscriber has. */
export const canSeeMemberDetails = allow<InRoom>({ creator: always, admin: always })

/** The same permission covers the comments entry in the room's menu. */
export const canCloseRoom = allow<InRoom>({ creator: isShared })

export const canDonate = allow<InRoom>({
  member: (subject) =>
    ENABLE_MONETIZATION &&
    subject.room.donationsOn &&
    isForPeople(subject) &&
    subject.room.creatorId !== subject.viewer.id,
})

export const canSell = allow<InRoom>({
  creator: ({ room }) => isPayPost(room.paymentRule),
  admin: ({ room }) => isPayPost(room.paymentRule),
  member: ({ room }) => isHIX && isPayPost(room.paymentRule),
})

/** Add products to the room's shop and change them. The composer only offers it if `canSell`. */
export const canManageShop = allow<InRoom>({ ...team(always), member: canSell })

/** See who has paid for a post or a product. */
export const canSeeBuyers = allow<InRoom>(team(always))

/** See who has read a message, and who reacted to it. */
export const canSeeReaders = allow<InRoom>({
  ...team(always),
  member: (subject) => !isChannel(subject) && subject.room.size === RoomSize.SMALL,
})

export const canMention = allow<InRoom>({
  creator: always,
  admin: always,
  member: (subject) => !isChannel(subject),
})

// Topics

export const canCreateTopic = allow<InRoom>({
  creator: always,
  admin: always,
  member: (subject) =>
    isForPeople(subject) && !isChannel(subject) && !subject.room.isTopicCreationRestricted,
})

const isActive = ({ topic }: InTopic) =>
  topic.id !== SHOP_TOPIC_ID && topic.state !== topicState.DELETED

/** In a channel, members only write comments. In a locked topic, they only read. */
export const canWrite = allow<InTopic>({
  ...team(isActive),
  member: (subject) =>
    isActive(subject) &&
    isForPeople(subject) &&
    !subject.topic.isLocked &&
    (!isChannel(subject) || subject.topic.type === TopicType.Comment),
})

/** A thread of comments belongs to its message, and can't be managed like a topic. */
const isStandard = ({ topic }: InTopic) =>
  !SERVICE_TOPIC_IDS.includes(topic.id) && topic.type !== TopicType.Comment

export const canPinMessage = allow<InTopic>(team(isStandard))

const isLockable = (subject: InTopic) => isStandard(subject) && isGroup(subject)

export const canLockTopic = allow<InTopic>({ creator: isLockable, admin: isLockable })

/** Only those who can restore deleted topics see them. */
export const canRestoreTopics = allow<InRoom>({ creator: always, admin: always })

const isDeletable = (subject: InTopic) =>
  isStandard(subject) && !GENERAL_NAMES.includes(subject.topic.name ?? "")

const GENERAL_NAMES: readonly string[] = [GENERAL_TOPIC_NAME, TopicName.GENERAL]

export const canDeleteTopic = allow<InTopic>({
  creator: isDeletable,
  admin: isDeletable,
  topicCreator: isDeletable,
})

// Messages

const isOfCreator = ({ room, message }: OfMessage) => message.creatorId === room.creatorId

/** Assistants write in the name of the creator. */
export const canEditMessage = allow<OfMessage>({
  author: canWrite,
  assistant: (subject) => isOfCreator(subject) && canWrite(subject),
})

/** Paid messages can't be moved, so that the people who paid still find them. */
export const canMoveMessage = allow<OfPaidMessage>({
  ...team(({ isPaidFor }) => !isPaidFor),
  author: ({ topic, isPaidFor }) => !topic.isLocked && !isPaidFor,
})

export const canDeleteMessage = allow<OfPaidMessage>({
  ...team((subject) => isShared(subject) && !subject.isPaidFor),
  author: ({ topic, message, isPaidFor }) =>
    !topic.isLocked && !isPayPost(message.paymentRule) && !isPaidFor,
})

const hasOwnComments = (subject: OfMessage) => isShared(subject) && !subject.message.isComment

/** Allow or forbid comments on a message. */
export const canSwitchComments = allow<OfMessage>({
  ...team(hasOwnComments),
  author: hasOwnComments,
})

/** See who has given money for a message. Only the people who receive the money may. */
export const canSeeTips = allow<OfMessage>({ author: always, assistant: isOfCreator })

/** Give money for a message. Posts and products have a price of their own. */
export const canTip = allow<OfMessage>({
  member: (subject) =>
    ENABLE_MONETIZATION &&
    subject.room.paidLikesOn &&
    subject.message.paymentRule !== PaymentRule.PAID &&
    subject.message.type !== MessageType.SHOP_PRODUCT &&
    !canSeeTips(subject),
})

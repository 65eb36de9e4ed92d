import { RoomType, TopicType, topicState } from "../../app/foundation/constants/enums.ts"
import type { Account, Message, Room, Topic } from "./records.ts"

/** Who may do what. The client hides what is not allowed; the service refuses it all the same. */

const ONE_WAY_TYPES: readonly RoomType[] = [RoomType.CHANNEL, RoomType.NOTIFICATION_CHANNEL]

export const isBanned = (room: Room, { id }: Account): boolean => room.banned.includes(id)

export const isMember = (room: Room, account: Account): boolean =>
  room.members.includes(account.id) &&
  !isBanned(room, account) &&
  !room.closedFor.includes(account.id)

export const isOwner = (room: Room, { id }: Account): boolean => room.creatorId === id

/** The creator, the administrators and the assistants run a room together. */
export const isManager = (room: Room, account: Account): boolean =>
  isMember(room, account) &&
  (isOwner(room, account) ||
    room.admins.includes(account.id) ||
    room.assistants.includes(account.id))

/** Open rooms show themselves to people who think about joining; closed ones to those invited. */
export const canLookInto = (room: Room, account: Account, isInvited: boolean): boolean =>
  isMember(room, account) || (!isBanned(room, account) && (room.isOpen || isInvited))

export const canJoin = canLookInto

export const canInvite = (room: Room, account: Account): boolean =>
  room.type !== RoomType.DIRECT &&
  (isManager(room, account) || (room.isOpen && isMember(room, account)))

export const canCreateTopic = (room: Room, account: Account, type: TopicType): boolean =>
  isMember(room, account) &&
  room.type !== RoomType.NOTIFICATION_CHANNEL &&
  (type === TopicType.Comment ||
    isManager(room, account) ||
    (!ONE_WAY_TYPES.includes(room.type) && !room.isTopicCreationRestricted))

/** In channels people other than the managers write comments only; in a locked topic nothing. */
export const canWrite = (room: Room, topic: Topic, account: Account): boolean =>
  isMember(room, account) &&
  room.type !== RoomType.NOTIFICATION_CHANNEL &&
  topic.state === topicState.ACTIVE &&
  (isManager(room, account) ||
    (!topic.isLocked && (!ONE_WAY_TYPES.includes(room.type) || topic.type === TopicType.Comment)))

/** Authors change their messages; an assistant also those of the creator they assist. */
export const canEdit = (room: Room, topic: Topic, message: Message, account: Account): boolean =>
  canWrite(room, topic, account) &&
  (message.creatorId === account.id ||
    (message.creatorId === room.creatorId && room.assistants.includes(account.id)))

export const canDelete = (room: Room, topic: Topic, message: Message, account: Account): boolean =>
  message.creatorId === account.id
    ? isManager(room, account) || (isMember(room, account) && !topic.isLocked)
    : room.type !== RoomType.DIRECT && isManager(room, account)

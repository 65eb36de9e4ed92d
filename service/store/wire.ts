import {
  MESSAGE_USER_TYPES,
  MessageState,
  MessageType,
  PaymentRule,
  topicState,
  UserType,
} from "../../app/foundation/constants/enums.ts"
import { isInTeam, isMember } from "../permissions.ts"
import type { Account, Content, Message, Room, Topic } from "./records.ts"
import type { Store } from "./store.ts"

/**
 * Convert records to what a viewer receives: with their own state, without what they may not see.
 */

/** The host of shared links, the same as `DYNAMIC_LINK_DOMAIN` in the client's settings. */
export const LINK_HOST = "https://link.pelno.localhost"

const OWN_FIELDS = [
  "email",
  "emailVerified",
  "bankName",
  "accountNumber",
  "routingNumber",
  "achAccountType",
  "interests",
  "interestsUpdated",
  "taxInfo",
]

export const userFor = (viewer: Account, account: Account) => {
  const { id, created, modified, lastSeen, type, authOrigin, profile, linkAlias } = account
  const isOwn = id === viewer.id
  const shown = isOwn
    ? profile
    : Object.fromEntries(Object.entries(profile).filter(([key]) => !OWN_FIELDS.includes(key)))
  return {
    ...shown,
    // Those of a doctor belong to the office.
    addresses: isOwn || type === UserType.DOCTOR ? profile.addresses : undefined,
    id,
    created,
    modified,
    lastSeen,
    type,
    linkAlias,
    personalProfileLink: linkAlias && `${LINK_HOST}/${linkAlias}`,
    name: profile.name ?? null,
    nameAlias: viewer.nameAliases.get(id)?.alias || null,
    authOrigin: showsOrigin(viewer, account) ? authOrigin : "",
    state: viewer.blockedUsers.has(id) ? "BLOCKED" : "ACTIVE",
    isFavorite: viewer.followings.has(id),
    followingCount: account.followings.size,
    followersCount: account.followers.size,
  }
}

/**
 * A phone number is visible to users who already know it, or to everyone if its owner allows that.
 */
export const showsOrigin = (viewer: Account, { id, authOrigin, profile }: Account): boolean =>
  id === viewer.id || profile.numberAvailability === true || viewer.knownOrigins.has(authOrigin)

export const topicFor = (viewer: Account, topic: Topic) => ({
  ...topic,
  muted: viewer.mutedTopics.has(topic.id),
})

export const roomFor = (store: Store, viewer: Account, room: Room) => {
  const lastMessage = lastMessageOf(store, viewer, room)
  const { discoveryPosition: _position, closedFor: _closedFor, ...shown } = room
  return {
    ...shown,
    membersCount: room.members.length,
    isMember: isMember(room, viewer),
    muted: viewer.mutedRooms.has(room.id),
    topics: store.topicsOf(room.id).map((topic) => topicFor(viewer, topic)),
    lastMessage: lastMessage ? messageFor(store, viewer, lastMessage) : null,
  }
}

/** The newest message from a user, without comments and without topics that the viewer can't see. */
export const lastMessageOf = (store: Store, viewer: Account, { id }: Room): Message | undefined =>
  store
    .historyOf(id)
    .findLast(
      ({ type, state, isComment, topicId }) =>
        !isComment &&
        state !== MessageState.REMOVED &&
        state !== MessageState.MOVED &&
        MESSAGE_USER_TYPES.includes(type) &&
        store.topics.get(topicId)?.state !== topicState.DELETED &&
        !viewer.unfollowedTopics.has(topicId),
    )

const isReadBy = (viewer: Account, message: Message): boolean =>
  message.creatorId === viewer.id ||
  message.created <= (viewer.readUntil.get(message.topicId) ?? "")

export const messageFor = (store: Store, viewer: Account, message: Message) => ({
  ...message,
  isRead: isReadBy(viewer, message),
  content: isUnlocked(store, viewer, message) ? message.content : lockedContent(message),
})

const isUnlocked = (store: Store, viewer: Account, message: Message) => {
  if (message.paymentRule === PaymentRule.FREE || message.creatorId === viewer.id) return true
  if (viewer.boughtPosts.has(message.uuid)) return true
  const room = store.rooms.get(message.roomId)
  if (!room) return false
  return (
    isInTeam(room, viewer) ||
    (message.paymentRule === PaymentRule.SUBSCRIPTION && room.subscribers.includes(viewer.id))
  )
}

/** The visible part of an unpaid post: its teaser and its blurred picture. */
const lockedContent = ({ type, content }: Message): Content => {
  if (type !== MessageType.TEXT && type !== MessageType.ATTACHMENT) return content
  const { preview = teaserOf(content.message), blurUrl, original } = content
  // The empty list tells the client that there are attachments to pay for.
  return { preview, blurUrl, original, ...(type === MessageType.ATTACHMENT && { attachments: [] }) }
}

/** The first words of a text, but never most of it. A picture without a text has no teaser. */
const teaserOf = (text = "") =>
  text
    ? `${text.slice(0, Math.min(text.length / 3, LONGEST_TEASER)).replace(/\s+\S*$/, "")}…`
    : undefined

const LONGEST_TEASER = 99

export const reactionsFor = (store: Store, viewer: Account, message: Message) => ({
  uuid: message.uuid,
  roomId: message.roomId,
  topicId: message.topicId,
  reactions: [...(store.reactions.get(message.uuid)?.members ?? [])].map(([content, members]) => ({
    content,
    count: members.size,
    isMy: members.has(viewer.id),
    members: [...members],
  })),
})

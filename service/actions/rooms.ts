/*
 * Creates, updates, joins, leaves and closes rooms, and notifies the clients concerned. New rooms
 * are built by `addRoom`, and settings from a request pass through `readRoom`, which picks out
 * known keys only. `updateRoom` applies changes to a stored room, stamps it and sends it to its
 * audience. Direct rooms follow their own path: the same two people reuse one room, leaving it
 * only closes it for one side, and an invitation holds the place of somebody who has no account
 * yet.
 */
import {
  EventContentType,
  EventType,
  MessageType,
  PaymentRule,
  RoomSize,
  RoomType,
  TopicName,
  TopicType,
} from "../../app/foundation/constants/enums.ts"
import { checkFiles } from "../files/checkFiles.ts"
import { asOptionalText, asText, asTexts, type Fields } from "../http/fields.ts"
import { badRequest, forbidden, notFound } from "../http/refusal.ts"
import { canCreateOfficialRoom, isMember, joinRoom as join, may } from "../permissions.ts"
import type { Service } from "../service.ts"
import { PHONE } from "../store/accounts.ts"
import type { Account, Invitation, Room, Topic } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { addNotice } from "./notices.ts"
import { audienceOf, tellRoom } from "./tell.ts"
import { newTopic } from "./topics.ts"

/**
 * Direct rooms return early, so the checks on official status, files and name apply to the other
 * types only.
 */
export const createRoom = (
  service: Service,
  account: Account,
  type: RoomType,
  fields: Fields,
): Room => {
  const { store } = service
  const contacts = asTexts(fields.contacts)
  // A contact is tried as an account id first and then by its origin. Unknown contacts and the
  // creator's own account are dropped without an error.
  const chosen = contacts.flatMap((contact) => {
    const other = store.accounts.get(Number(contact)) ?? store.accountsByOrigin.get(contact)
    return other && other !== account ? [other] : []
  })
  if (type === RoomType.DIRECT) {
    // A phone number that no account has leads to an invitation. Everything else needs an existing
    // account, and `openDirectRoom` refuses if none was found.
    const [phone = ""] = contacts
    return PHONE.test(phone) && !store.accountsByOrigin.has(phone)
      ? openRoomWithNewcomer(service, account, phone, asOptionalText(fields.name))
      : openDirectRoom(service, account, chosen[0])
  }
  if (fields.isOfficial === true && !canCreateOfficialRoom(account))
    throw forbidden("Only doctors and clinical staff create official rooms")
  checkFiles(fields)
  // With the `u` flag an emoji made of two UTF-16 units counts as one character, and `s` lets the
  // dot match line breaks.
  if (!/^.{1,50}$/su.test(asText(fields.name))) throw badRequest("A name has 1 to 50 characters")

  // The creator comes first and is never in `chosen`, so `members.slice(1)` below is exactly the
  // people to tell. The set removes somebody who was named twice, for example by id and by phone
  // number.
  const members = [account.id, ...new Set(chosen.map(({ id }) => id))]
  const { room, topic } = addRoom(store, {
    ...readRoom(fields),
    type,
    creatorId: account.id,
    members,
  })
  addNotice(service, room, topic, account.id, MessageType.ROOM_CREATED)
  tellNewMembers(service, room, members.slice(1))
  return room
}

/** Two users share a single direct room. Opening it again also lifts a block. */
const openDirectRoom = (service: Service, account: Account, other: Account | undefined): Room => {
  if (!other) throw notFound("User")
  const members = [account.id, other.id]
  const known = [...service.store.rooms.values()].find(
    (room) => room.type === RoomType.DIRECT && members.every((id) => room.members.includes(id)),
  )
  account.blockedUsers.delete(other.id)
  if (known) {
    // Only the caller's own closing is undone. If the other person has closed the room too, it
    // stays closed for them.
    if (known.closedFor.includes(account.id)) {
      known.closedFor = known.closedFor.filter((id) => id !== account.id)
      tellNewMembers(service, known, [account.id])
    }
    return known
  }
  // Reached only when a new room is needed, so people who already share one can reopen it whatever
  // this setting says. An unset value allows the chat; only `false` restricts it.
  if (other.profile.oneOnOneAvailability === false && !haveTraded(service.store, members))
    throw forbidden("This person doesn't chat with everybody")
  const { room } = addRoom(service.store, {
    type: RoomType.DIRECT,
    creatorId: account.id,
    members,
    admins: members,
    isOpen: false,
  })
  tellNewMembers(service, room, members)
  return room
}

/** The buyer and the seller of an order can always write to each other. */
const haveTraded = ({ commerce }: Store, members: number[]): boolean =>
  [...commerce.orders.values()].some(({ buyerId, productId }) => {
    // The order of the two members doesn't matter, since both only have to be among the parties.
    // If the product is gone, its owner is undefined and matches no id.
    const parties = [buyerId, commerce.products.get(productId)?.ownerId]
    return members.every((id) => parties.includes(id))
  })

/** Somebody without an account is invited to the room, and becomes a member when they sign up. */
const openRoomWithNewcomer = (
  service: Service,
  account: Account,
  phone: string,
  name: string | null,
): Room => {
  const { store } = service
  // Opening a room for the same number again returns the sender's first one. Another sender's
  // invitation to that number doesn't count.
  const known = invitationsToDirectRooms(store, phone).find(
    ({ senderId }) => senderId === account.id,
  )
  // The room exists, because `invitationsToDirectRooms` drops invitations whose room can't be
  // found.
  if (known) return store.rooms.get(known.roomId)!
  const { room } = addRoom(store, {
    type: RoomType.DIRECT,
    name,
    creatorId: account.id,
    members: [account.id],
    isOpen: false,
  })
  const id = store.nextId()
  const invitation = { id, created: now(), senderId: account.id, recipient: phone, roomId: room.id }
  store.invitations.set(id, invitation)
  tellNewMembers(service, room, [account.id])
  return room
}

/** Makes a new user a member of the direct rooms that others have opened with them before. */
export const joinDirectRooms = (service: Service, { id, authOrigin }: Account): void => {
  const { store } = service
  for (const invitation of invitationsToDirectRooms(store, authOrigin)) {
    store.invitations.delete(invitation.id)
    const members = [invitation.senderId, id]
    // The name came from the inviter's request while they were alone in the room, so it is cleared
    // now that both are members. The members change before the frame is sent, so the newcomer gets
    // it as well.
    updateRoom(service, store.rooms.get(invitation.roomId)!, {
      members,
      admins: members,
      name: null,
    })
  }
}

const invitationsToDirectRooms = ({ invitations, rooms }: Store, phone: string): Invitation[] =>
  [...invitations.values()].filter(
    ({ recipient, roomId }) => recipient === phone && rooms.get(roomId)?.type === RoomType.DIRECT,
  )

/** Makes the clients of these members fetch the room. */
const tellNewMembers = ({ connections }: Service, room: Room, members: number[]) =>
  connections.tell(members, () => ({
    event: EventType.DIRECT_ROOM_CREATED,
    contentType: EventContentType.ROOM,
    data: { id: room.id, creatorId: room.creatorId, type: room.type },
  }))

/**
 * Needs at least one topic name, because the returned `topic` is the first of `topics`.
 */
export const addRoom = (
  store: Store,
  fields: Pick<Room, "type" | "creatorId" | "members"> & Partial<Room>,
  topicNames: readonly string[] = [TopicName.GENERAL],
): { room: Room; topic: Topic; topics: Topic[] } => {
  const created = fields.created ?? now()
  // The defaults come first and `fields` is spread last, so a caller's value wins over any of
  // them. A key that is present with the value `undefined` would win too, so leave such keys out.
  const room: Room = {
    id: store.nextId(),
    created,
    modified: created,
    name: null,
    avatar: null,
    description: null,
    admins: [fields.creatorId],
    assistants: [],
    banned: [],
    subscribers: [],
    categories: [],
    isOpen: true,
    isPublic: false,
    isOfficial: false,
    isFree: true,
    isDefault: false,
    isTopicCreationRestricted: false,
    hasActiveSubscriptionPlan: false,
    paymentRule: PaymentRule.FREE,
    paidLikesOn: fields.type === RoomType.CHANNEL,
    donationsOn: fields.type === RoomType.CHANNEL,
    commentsOn: true,
    // Stands for the client's own text, which is translated.
    donationMessage: "__donation_message__",
    size: fields.members.length > SMALL_UNTIL ? RoomSize.LARGE : RoomSize.SMALL,
    closedFor: [],
    ...fields,
  }
  store.rooms.set(room.id, room)
  const topics = topicNames.map((name) =>
    store.addTopic(newTopic(store, room, room.creatorId, name, { created })),
  )
  return { room, topics, topic: topics[0]! }
}

/**
 * A room added with 100 members is small, one with 101 is large.
 */
const SMALL_UNTIL = 100

export const joinRoom = (service: Service, account: Account, room: Room): void => {
  // A repeated request neither adds the id twice nor announces the member again.
  if (isMember(room, account)) return
  // The client removes an invitation when joining is refused with this status.
  if (!may(join, { store: service.store, account, room })) throw badRequest(join.refusal)
  room.members = [...room.members, account.id]
  room.modified = now()
  removeInvitations(service.store, account, room)
  announceMember(service, room, account.id, MessageType.USER_JOINED)
}

/** Leaving a direct room blocks the other person. */
export const leaveRoom = (service: Service, account: Account, room: Room): void => {
  room.modified = now()
  if (room.type === RoomType.DIRECT) {
    // The audience is given explicitly, so the other person isn't told that the room was closed.
    tellRoom(service, EventType.ROOM_CLOSED, room, [account.id])
    room.closedFor = [...room.closedFor, account.id]
    for (const id of room.members) if (id !== account.id) account.blockedUsers.add(id)
    return
  }
  const others = (ids: number[]) => ids.filter((id) => id !== account.id)
  room.members = others(room.members)
  room.admins = others(room.admins)
  room.assistants = others(room.assistants)
  announceMember(service, room, account.id, MessageType.USER_LEFT)
  // Comes last, because the notice about leaving is still added to one of the room's topics.
  if (room.members.length === 0) service.store.removeRoom(room.id)
}

export const closeRoom = (service: Service, room: Room): void => {
  tellRoom(service, EventType.ROOM_CLOSED, room)
  service.store.removeRoom(room.id)
}

export const updateRoom = (service: Service, room: Room, changes: Partial<Room>): void => {
  // Those who have just been banned get this last frame, so that their client leaves the room.
  const justBanned = changes.banned?.filter((id) => !room.banned.includes(id)) ?? []
  // `justBanned` has to be worked out before this line, since `room.banned` holds the new ids
  // afterwards. If the list goes from [4] to [4, 7], `audienceOf` now leaves out both, and only 7
  // is added back for the last frame. `modified` is assigned last, so `changes` can't override it.
  Object.assign(room, changes, { modified: now() })
  tellRoom(service, EventType.ROOM_UPDATED, room, [...audienceOf(room), ...justBanned])
}

/** Picks the room settings out of a request's body. */
export const readRoom = (fields: Fields): Partial<Pick<Room, RoomSetting>> => ({
  ...Object.fromEntries(
    TEXT_FIELDS.filter((key) => key in fields).map((key) => [key, asOptionalText(fields[key])]),
  ),
  ...Object.fromEntries(
    FLAG_FIELDS.filter((key) => typeof fields[key] === "boolean").map((key) => [key, fields[key]]),
  ),
  ...("categories" in fields && { categories: asTexts(fields.categories) }),
  ...(isPaymentRule(fields.paymentRule) && { paymentRule: fields.paymentRule }),
})

export type RoomSetting =
  (typeof TEXT_FIELDS)[number] | (typeof FLAG_FIELDS)[number] | "categories" | "paymentRule"

const isPaymentRule = (value: unknown): value is PaymentRule =>
  Object.values(PaymentRule).some((rule) => rule === value)

/**
 * A key listed here becomes part of `RoomSetting` and can be set by a request. Text keys count as
 * soon as they are present, whereas the flags below are ignored unless they are real booleans.
 */
const TEXT_FIELDS = ["name", "avatar", "description", "donationMessage"] as const
const FLAG_FIELDS = [
  "isOpen",
  "isOfficial",
  "isFree",
  "commentsOn",
  "paidLikesOn",
  "donationsOn",
  "isTopicCreationRestricted",
  "isPublic",
] as const

/**
 * The recipient isn't passed on. `room` is undefined if the room is gone, and `topic` appears only
 * if the invitation names one that still exists.
 */
export const invitationFor = (store: Store, invitation: Invitation) => {
  const { id, created, senderId, roomId, topicId } = invitation
  const room = store.rooms.get(roomId)
  const topic = topicId === undefined ? undefined : store.topics.get(topicId)
  return {
    inviteId: id,
    created,
    sender: { id: senderId },
    room: room && {
      id: room.id,
      type: room.type,
      creatorId: room.creatorId,
      name: room.name,
      avatar: room.avatar,
      isOpen: room.isOpen,
      isOfficial: room.isOfficial,
    },
    ...(topic && { topic: { id: topic.id, name: topic.name } }),
  }
}

/**
 * Several people may have invited the same account, so the loop goes on after the first match. A
 * Map allows entries to be deleted while it is being walked.
 */
const removeInvitations = (store: Store, account: Account, room: Room) => {
  for (const { id, roomId, recipient } of store.invitations.values())
    if (roomId === room.id && recipient === account.authOrigin) store.invitations.delete(id)
}

const announceMember = (
  service: Service,
  room: Room,
  accountId: number,
  type: typeof MessageType.USER_JOINED | typeof MessageType.USER_LEFT,
) => {
  // The notice goes to the first standard topic; without one, the change isn't announced.
  const topic = service.store.topicsOf(room.id).find((one) => one.type === TopicType.Standard)
  if (topic) addNotice(service, room, topic, accountId, type, {}, EventType[type])
}

/*
 * Handles the life of a room: creating, synchronising, changing, joining, leaving and closing it,
 * along with its roles, bans, link alias and the discovery list. A handler finds the room first,
 * often with the permission the action needs, then hands changes to `updateRoom` and mostly
 * replies with the room as this account sees it. Settings are checked one by one against a table
 * of permissions. Synchronising compares what the client last saw with the stored room, to send as
 * little as possible.
 */
import { RoomType } from "../../app/foundation/constants/enums.ts"
import { findOwnRoom, findRoom } from "../actions/find.ts"
import { invitePeople } from "../actions/invitePeople.ts"
import {
  addRoom,
  closeRoom,
  createRoom,
  joinRoom,
  leaveRoom,
  type RoomSetting,
  readRoom,
  updateRoom,
} from "../actions/rooms.ts"
import { checkFiles } from "../files/checkFiles.ts"
import { asFields, asId, asIds, asList, asText, asTexts, type Fields } from "../http/fields.ts"
import { badRequest, notFound } from "../http/refusal.ts"
import { type Call, type Endpoints, forGuests } from "../http/router.ts"
import {
  ban,
  COMMUNITIES,
  configureRoom,
  demand,
  describeRoom,
  isBanned,
  makeOfficial,
  ownRoom,
  switchCommentsOfRoom,
} from "../permissions.ts"
import type { Account, Room } from "../store/records.ts"
import { now, type Store } from "../store/store.ts"
import { lastMessageOf, messageFor, roomFor, userFor } from "../store/wire.ts"
import { LINK_ALIAS } from "./accounts.ts"

export const rooms: Endpoints = {
  /** Synchronises the user's rooms, or creates a private room when `type` is set. */
  "POST /v1/rooms": (call) => {
    const { service, account, body } = call
    if (body.type === RoomType.PRIVATE) return create(call, RoomType.PRIVATE)
    if (body.type) throw badRequest("Rooms of this type are made by the service")
    // What the client knows, by room id. If a room is listed twice, the later entry counts; a room
    // that isn't listed is sent whole.
    const known = new Map(
      asList(body.lastEvents)
        .map(asFields)
        .map((event) => [asId(event.roomId), event]),
    )
    return service.store
      .roomsOf(account.id)
      .map((room) => syncRoom(service.store, account, room, known.get(room.id)))
  },

  "GET /v1/feed/rooms": ({ service: { store }, account, query }) =>
    query.getAll("id").map((id) => roomFor(store, account, findRoom(store, account, id))),

  "POST /v1/rooms/group": (call) => create(call, RoomType.GROUP),
  "POST /v1/rooms/channel": (call) => create(call, RoomType.CHANNEL),
  "POST /v1/rooms/direct": (call) => create(call, RoomType.DIRECT),
  /** Nothing to do: people become members when the room is opened, or when they sign up. */
  "POST /v1/rooms/direct/join": () => undefined,

  "POST /v1/rooms/support": ({ service: { store }, account }) => {
    // A user has one support room: a later call finds it here instead of making another.
    const own = store.roomsOf(account.id).find(({ type }) => type === RoomType.SUPPORT)
    if (own) return roomFor(store, account, own)
    // The first simulated account acts as the support team. If there is none, the user becomes the
    // creator and only member.
    const team = [...store.accounts.values()].find(({ isSimulated }) => isSimulated)
    const members = team ? [account.id, team.id] : [account.id]
    const { room } = addRoom(store, {
      type: RoomType.SUPPORT,
      name: "Support",
      creatorId: team?.id ?? account.id,
      members,
      isOpen: false,
    })
    return roomFor(store, account, room)
  },

  "GET /v1/rooms/:roomId": forGuests(({ service: { store }, account, params }) =>
    roomFor(store, account, findRoom(store, account, params.roomId)),
  ),

  "PATCH /v1/rooms/:roomId": ({ service, account, params, body }) => {
    const { store } = service
    const room = findOwnRoom(store, account, params.roomId)
    checkFiles(body)
    const changes = readRoom(body)
    // Clients send all texts with every change, so only changed values need a permission.
    const changed = (Object.keys(changes) as RoomSetting[]).filter(
      (key) => JSON.stringify(changes[key]) !== JSON.stringify(room[key]),
    )
    // All permissions are checked before anything is updated, so a single refusal rejects the
    // whole request.
    for (const key of changed) demand(SETTINGS[key], { store, account, room })
    // Skipped when all values are the same, so a repeated request doesn't count as a change of the
    // room.
    if (changed.length > 0) updateRoom(service, room, changes)
    return roomFor(store, account, room)
  },

  "POST /v1/rooms/:roomId/join": ({ service, account, params }) => {
    const room = service.store.rooms.get(asId(params.roomId))
    if (!room) throw notFound("Room")
    joinRoom(service, account, room)
    return roomFor(service.store, account, room)
  },

  "POST /v1/rooms/:roomId/leave": ({ service, account, params }) =>
    leaveRoom(service, account, findOwnRoom(service.store, account, params.roomId)),

  "POST /v1/rooms/:roomId/close": ({ service, account, params }) =>
    closeRoom(service, findRoom(service.store, account, params.roomId, ownRoom)),

  "POST /v1/rooms/:roomId/admins": (call) => changeRole(call, "admins", true),
  "DELETE /v1/rooms/:roomId/admins": (call) => changeRole(call, "admins", false),
  "POST /v1/rooms/:roomId/assistants": (call) => changeRole(call, "assistants", true),
  "DELETE /v1/rooms/:roomId/assistants": (call) => changeRole(call, "assistants", false),
  "POST /v1/rooms/:roomId/members/:memberId/ban": (call) => changeBan(call, true),
  "DELETE /v1/rooms/:roomId/members/:memberId/ban": (call) => changeBan(call, false),

  "GET /v1/rooms/:roomId/alias": ({ service: { store }, account, params, query }) =>
    isAliasFree(store, findOwnRoom(store, account, params.roomId), query.get("linkAlias") ?? ""),

  "PUT /v1/rooms/:roomId/alias": ({ service, account, params, body }) => {
    const room = findRoom(service.store, account, params.roomId, describeRoom)
    const linkAlias = asText(body.linkAlias)
    if (!isAliasFree(service.store, room, linkAlias)) throw badRequest("This link is taken")
    updateRoom(service, room, { linkAlias })
  },

  /**
   * Members who changed since the last synchronisation, or got another name from this user; all
   * members the first time.
   */
  "POST /v2/accounts/intersect": forGuests(({ service: { store }, account, body }) => {
    const { members, admins, creatorId } = findRoom(store, account, body.roomId)
    const since = asText(body.sync)
    // The set removes duplicates, as the creator and admins can be members too, and it still
    // includes them when they aren't.
    return [...new Set([...members, ...admins, creatorId])].flatMap((id) => {
      const member = store.accounts.get(id)
      // Either time is enough: the member's own change, or the change of the name this user gave
      // them.
      const modified = [member?.modified, account.nameAliases.get(id)?.modified]
      // A missing time counts as empty text, which passes only when `since` is empty too. Ids
      // without an account are dropped.
      return member && modified.some((time = "") => time >= since) ? [userFor(account, member)] : []
    })
  }),

  "GET /v1/creators/:id/rooms": forGuests(({ service: { store }, account, params }) => ({
    content: [...store.rooms.values()]
      .filter(
        ({ creatorId, isPublic, isOpen }) => creatorId === asId(params.id) && isPublic && isOpen,
      )
      .map((room) => roomFor(store, account, room)),
  })),

  "GET /v2/public/rooms/discovery": ({ service: { store }, account, query }) => ({
    content: listDiscovery(store, account)
      .slice(0, Number(query.get("size") ?? 30))
      .map((room, index) => ({
        id: room.id,
        created: room.created,
        modified: room.modified,
        creatorId: room.creatorId,
        name: room.name,
        avatar: room.avatar,
        description: room.description,
        categories: room.categories,
        position: index + 1,
        membersCount: room.members.length,
        followings: room.members.filter((id) => account.followings.has(id)),
      })),
  }),

  "POST /v1/report/abuse": ({ service: { store }, account, body }) => {
    // The room isn't used further; the lookup is there to refuse a report on a room this account
    // can't find.
    findRoom(store, account, body.roomId)
    if (!asText(body.reason)) throw badRequest("reason is required")
  },
}

/** The rooms of the community, then the open rooms that users have created, newest first. */
const listDiscovery = ({ rooms, accounts }: Store, account: Account): Room[] => {
  const all = [...rooms.values()]
  const recommended = all.filter(({ discoveryPosition }) => discoveryPosition !== undefined)
  // Rooms with a simulated creator are left out here and can appear only through their discovery
  // position. A creator whose account is missing counts as a real user.
  const isNew = (room: Room) =>
    room.isOpen &&
    COMMUNITIES.includes(room.type) &&
    !isBanned(room, account) &&
    !accounts.get(room.creatorId)?.isSimulated
  // The store's map keeps the order of insertion, so reversing it puts the latest rooms first.
  // Sorting and reversing work on filtered copies, not on the store.
  return [
    ...recommended.sort((a, b) => a.discoveryPosition! - b.discoveryPosition!),
    ...all.filter(isNew).reverse(),
  ]
}

/** The permission needed to change each setting. */
const SETTINGS: Record<RoomSetting, typeof ownRoom> = {
  name: describeRoom,
  avatar: describeRoom,
  description: describeRoom,
  categories: describeRoom,
  commentsOn: switchCommentsOfRoom,
  isTopicCreationRestricted: configureRoom,
  isPublic: configureRoom,
  isFree: configureRoom,
  paymentRule: configureRoom,
  paidLikesOn: configureRoom,
  donationsOn: configureRoom,
  donationMessage: configureRoom,
  isOpen: ownRoom,
  isOfficial: makeOfficial,
}

const create = ({ service, account, body }: Call, type: RoomType) => {
  // The room has to exist before people can be invited to it.
  const room = createRoom(service, account, type, body)
  // People with an account are members already. The others are invited.
  if (type !== RoomType.DIRECT) invitePeople(service, account, room, asTexts(body.contacts))
  return roomFor(service.store, account, room)
}

/**
 * The client distinguishes three answers by their number of keys: the whole room, another last
 * message, and no change. An edited last message counts as another one.
 */
const syncRoom = (store: Store, account: Account, room: Room, known: Fields | undefined) => {
  // The whole room is sent unless the client synchronised strictly later than the last change.
  // Equal times and a missing `synced` count as outdated, which may repeat data but loses none.
  // `metaSynced` gives the client the time of this answer.
  if (!known || !(asText(known.synced) > room.modified))
    return { ...roomFor(store, account, room), metaSynced: now() }
  const lastMessage = lastMessageOf(store, account, room)
  // In a room without messages both sides are null when the client sends null. A client that omits
  // the field doesn't match and gets the longer answer.
  const isKnown = (lastMessage?.uuid ?? null) === known.lastMessageUuid
  const { created = "", modified = "" } = lastMessage ?? {}
  // Two conditions are needed: the message was changed after it was created, and after the
  // client's last synchronisation. If it was sent at 10:00, edited at 10:05 and synchronised at
  // 10:10, it isn't sent again; with a synchronisation at 10:02 it is.
  const isEdited = modified > created && modified > asText(known.synced)
  // One key means no change; the answer below has two, even when `lastMessage` is null because the
  // last one has gone.
  if (isKnown && !isEdited) return { id: room.id }
  return {
    id: room.id,
    lastMessage: lastMessage ? messageFor(store, account, lastMessage) : null,
  }
}

/**
 * Gives or takes a role for several accounts at once; only someone who passes `ownRoom` may do so.
 * The role's list is rebuilt and passed to `updateRoom`, rather than edited in place.
 */
const changeRole = (
  { service, account, params, body }: Call,
  role: "admins" | "assistants",
  isGiven: boolean,
) => {
  const room = findRoom(service.store, account, params.roomId, ownRoom)
  const ids = asIds(body.accounts)
  const isFit = (id: number) => room.members.includes(id) && !room.banned.includes(id)
  // One unfit account rejects the whole request. Taking a role isn't checked this way, so people
  // who have left or are banned can still lose theirs.
  if (isGiven && !ids.every(isFit)) throw badRequest("Only members get a role")
  // The named ids are removed first, so someone who has the role already isn't added a second
  // time. With admins 1 and 2 and the ids 2 and 3, giving makes 1, 2, 3 and taking leaves 1.
  const others = room[role].filter((id) => !ids.includes(id))
  updateRoom(service, room, { [role]: isGiven ? [...others, ...ids] : others })
}

/**
 * Bans are a separate list: a banned person stays in `members`, which is why lifting a ban can
 * require membership as well. The parameter hides the imported function of the same name.
 */
const changeBan = ({ service, account, params }: Call, isBanned: boolean) => {
  const { store } = service
  const room = findRoom(store, account, params.roomId, ownRoom)
  const id = asId(params.memberId)
  if (!room.members.includes(id)) throw badRequest("Not a member")
  // Banning needs this permission for the particular member on top of `ownRoom`; lifting a ban
  // doesn't.
  if (isBanned) demand(ban, { store, account, room, member: { id } })
  // Removing the id first keeps a repeated ban from listing it twice, and lifting a ban that isn't
  // there changes nothing in the list.
  const others = room.banned.filter((banned) => banned !== id)
  updateRoom(service, room, { banned: isBanned ? [...others, id] : others })
  return roomFor(store, account, room)
}

/**
 * The alias must fit the pattern and belong to no other room. The room's own alias counts as free,
 * so saving it unchanged works. This relies on `room` being the very object held in the store, as
 * the two are compared by identity.
 */
const isAliasFree = (store: Store, room: Room, alias: string) =>
  LINK_ALIAS.test(alias) &&
  ![...store.rooms.values()].some((other) => other !== room && other.linkAlias === alias)

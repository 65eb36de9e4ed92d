import { EventContentType, EventType } from "../../app/foundation/constants/enums.ts"
import { pushMessage } from "../push/pushMessage.ts"
import type { Service } from "../service.ts"
import type { Connection } from "../socket/connections.ts"
import type { Frame } from "../socket/frame.ts"
import type { Account, Message, Room, Topic } from "../store/records.ts"
import { messageFor, reactionsFor, topicFor, userFor } from "../store/wire.ts"

/** Notify connected members when something in a room changes. */

/** The connection that sent a frame, and the request id that the answer must repeat. */
export type Sender = { connection: Connection; requestId?: string }

export const tellMessage = (
  service: Service,
  room: Room,
  event: EventType,
  message: Message,
  sender?: Sender,
): void => {
  const { store, connections } = service
  const audience = audienceOf(room)
  // Somebody who has left the room may have it on other devices, too.
  const left = event === EventType.USER_LEFT ? [message.creatorId] : []
  connections.tell([...audience, ...left], (viewer, connection) => ({
    event,
    contentType: EventContentType.MESSAGE,
    ...(sender?.connection === connection && { requestId: sender.requestId }),
    data: messageFor(store, viewer, message),
  }))
  if (event === EventType.MESSAGE_ADDED) pushMessage(service, room, message, audience)
}

/**
 * Never repeats a request id, not even to the member who reacted: the client reads the room and the
 * topic from a request id, and that of a reaction contains neither.
 */
export const tellReactions = (
  { store, connections }: Service,
  room: Room,
  messages: readonly Message[],
): void => {
  if (messages.length === 0) return
  connections.tell(audienceOf(room), (viewer) => ({
    event: EventType.REACTIONS_CHANGED,
    contentType: EventContentType.REACTIONS,
    data: messages.map((message) => reactionsFor(store, viewer, message)),
  }))
}

export const tellTopic = (
  { connections }: Service,
  room: Room,
  event: EventType,
  topic: Topic,
): void =>
  connections.tell(audienceOf(room), (viewer) => ({
    event,
    contentType: EventContentType.TOPIC,
    data: topicFor(viewer, topic),
  }))

export const tellRoom = (
  { connections }: Service,
  event: EventType,
  room: Room,
  audience: readonly number[] = audienceOf(room),
): void =>
  connections.tell(audience, () => ({
    event,
    contentType: EventContentType.ROOM,
    data: { ...room, closedFor: undefined, discoveryPosition: undefined },
  }))

/** Notifies everyone who shares a room with the account. */
export const tellProfile = ({ store, connections }: Service, account: Account): void => {
  const audience = new Set(store.roomsOf(account.id).flatMap(audienceOf))
  connections.tell(audience.add(account.id), (viewer) => ({
    event: EventType.PROFILE_CHANGED,
    contentType: EventContentType.PROFILE,
    data: userFor(viewer, account),
  }))
}

/**
 * Tells a user's own devices that a profile looks different to them. Their own profile also stands
 * for their notification settings, which clients then fetch again.
 */
export const tellDevices = (
  { connections }: Service,
  viewer: Account,
  account: Account = viewer,
): void =>
  connections.tell([viewer.id], () => ({
    event: EventType.PROFILE_CHANGED,
    contentType: EventContentType.PROFILE,
    data: userFor(viewer, account),
  }))

export const tellMembers = ({ connections }: Service, room: Room, frame: Frame): void =>
  connections.tell(audienceOf(room), () => frame)

/** Ids of the members to notify, without banned ones and those who closed a direct room. */
export const audienceOf = ({ members, banned, closedFor }: Room) =>
  members.filter((id) => !banned.includes(id) && !closedFor.includes(id))

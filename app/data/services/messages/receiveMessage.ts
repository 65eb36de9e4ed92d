import type { DatabaseClient, FrameHead, Room } from "@/data/protocol"
import { EventType, MESSAGE_USER_TYPES, MessageState, MessageType, RoomSize } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { isOnScreen } from "../rooms/shownChat"
import { announceMessage } from "./announceMessage"
import { fetchAppointments } from "./appointments"
import { isGone } from "./situations"
import { isSame, storeReceived } from "./storeReceived"
import type { ReceivedMessage } from "./types"

/**
 * Stores a message that arrived over the websocket, and updates everything that depends on it:
 * members, last messages, comment counts and notifications.
 */
export const receiveMessage = async (
  api: Api,
  message: ReceivedMessage,
  frame: FrameHead,
): Promise<void> => {
  const { db, socket } = api
  const { id, uuid, roomId, topicId, type } = message
  const isAddition = frame.event === EventType.MESSAGE_ADDED && MESSAGE_USER_TYPES.includes(type)
  const isNews = isAddition || type === MessageType.APPOINTMENT_REMINDER
  const isMine = message.creatorId === api.currentUser?.id
  const known = db.getById("Message", id)
  if (known && !isSame(known, message)) return
  if (isMine && frame.event === EventType.USER_LEFT) {
    // The viewer has left the room on another device, or is just leaving it here.
    if (!api.leaving.has(roomId)) await api.removeRoom({ id: roomId })
    return
  }

  // The same message may arrive twice, but must only be counted and announced once.
  const before = known?.state
  if (before === undefined && !isNews) changedEarly.add(id)
  const isFirst = before === undefined || (isNews && changedEarly.delete(id))
  const isShown = isNews && isOnScreen(api, message)
  db.safeBulkSave(() => {
    storeReceived(db, [message])
    if (before === undefined) changeMembers(api, message, frame.event)
    if (isGone(message.state)) forgetLastMessages(db, [id])
    if (isNews) noteActivity(db, id)
  })
  fetchAppointments(api, [message])
  // The viewer has created or joined the room on another device.
  if (isMine && (db.getById("Room", roomId)?.isPeeked ?? true))
    api.syncRooms().catch(ignoreUnreachable("fetch a room that the viewer has joined"))

  if (isNews && !isMine && !message.read) {
    const sourceEvent = EventType.MESSAGE_ADDED
    socket?.confirmMessage({ sourceEvent, sourceId: uuid ?? "", read: false, roomId, topicId })
  }
  const after = db.getById("Message", id)?.state
  if (message.isComment && isCounted(before, message.state, after)) {
    const [room, topic] = [db.getById("Room", roomId), db.getById("Topic", topicId ?? "")]
    await api.handleComments(topic, message, room, new Date().toISOString())
  }
  const needsNotification = isNews && isFirst && !isMine && !isShown && !isGone(after)
  if (needsNotification && db.connected) await announceMessage(api, message, frame)
}

/** Messages whose edit has arrived before the message itself. They still have to be announced. */
const changedEarly = new Set<string>()

/** Whether a received comment changes the number of comments. */
export const isCounted = (
  before: MessageState | null | undefined,
  received: MessageState,
  after: MessageState | null | undefined,
): boolean => {
  if (isGone(received)) return !isGone(before)
  const wasThere = before === MessageState.NEW || before === MessageState.EDITED
  return received === MessageState.NEW && after === MessageState.NEW && !wasThere
}

/**
 * Returns the rooms that have no last message any more. Must be called inside a transaction.
 */
export const forgetLastMessages = (db: DatabaseClient, ids: readonly string[]): Room[] => {
  const rooms = ids.flatMap((id) => {
    const room = db.getById("Room", db.getById("Message", id)?.roomId ?? "")
    return room?.lastMessage?.id === id ? [room] : []
  })
  for (const { id } of rooms) db.saveHandler("Room", [{ id, lastMessage: null }])
  return rooms
}

const changeMembers = (
  api: Api,
  { roomId, creatorId }: ReceivedMessage,
  event: EventType | undefined,
): void => {
  const { db } = api
  const isJoining = event === EventType.USER_JOINED
  if (!creatorId || !(isJoining || event === EventType.USER_LEFT)) return
  if (creatorId === api.currentUser?.id) {
    if (isJoining) db.deleteObject(db.getCollection("Invitation").filtered("roomId == $0", roomId))
    return
  }
  const room = db.getById("Room", roomId)
  if (!room) return
  const others = (ids: readonly string[]) => ids.filter((id) => id !== creatorId)
  // A role ends with the membership.
  const roles = !isJoining && { admins: others(room.admins), assistants: others(room.assistants) }
  db.saveHandler("Room", [{ id: roomId, ...membersAfter(room, creatorId, isJoining), ...roles }])
}

/**
 * Returns the members after a user has joined or left. In large rooms, `members` is only a part of
 * them.
 */
export const membersAfter = (
  { members, membersCount, size }: Pick<Room, "members" | "membersCount" | "size">,
  userId: string,
  isJoining: boolean,
): Pick<Room, "members" | "membersCount"> => {
  const others = members.filter((id) => id !== userId)
  const present = isJoining ? [...others, userId] : others
  const isComplete = size === RoomSize.SMALL
  return {
    members: present,
    membersCount: isComplete ? present.length : membersCount + (isJoining ? 1 : -1),
  }
}

/**
 * Updates the last message and activity of the room and topic. Older messages may arrive late and
 * are ignored. Must be called inside a transaction.
 */
export const noteActivity = (db: DatabaseClient, id: string): void => {
  const message = db.getById("Message", id)
  if (!message || isGone(message.state)) return
  const { roomId, created } = message
  const topic = db.getById("Topic", message.topicId ?? "")
  if (topic && created > (topic.lastActivity ?? 0)) {
    db.saveHandler("Topic", [{ id: topic.id, lastActivity: created }])
  }
  const room = db.getById("Room", roomId)
  if (!room) return
  const isLast = !room.lastMessage || created >= room.lastMessage.created
  if (isLast) db.saveHandler("Room", [{ id: roomId, lastMessage: message, lastActivity: created }])
}

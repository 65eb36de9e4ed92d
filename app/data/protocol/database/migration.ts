import {
  DEFAULT_DONATION_MESSAGE,
  generateId,
  isYulp,
  MEDICAL_SYNC_KEYS,
  MESSAGE_USER_TYPES,
  MessageState,
  notification,
  RoomType,
  Storage,
  TopicType,
  UserState,
  UserType,
} from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { ObjectDatabase, RecordClass, StoredRecord } from "@/platform/database"
import {
  completeAttachments,
  createAttachments,
  type MigrationStep,
  placeAttachments,
  repairAttachments,
} from "./migrateAttachments"
import { Invitation } from "./records/Invitation"
import { Message } from "./records/Message"
import { MessageStatistic } from "./records/MessageStatistic"
import { Reaction } from "./records/Reaction"
import { Room } from "./records/Room"
import { Topic } from "./records/Topic"
import { User } from "./records/User"
import type { SyncMark } from "./SyncMark"

/**
 * Converts the data of an older database to the current record classes. New fields already exist
 * when this runs. They contain null, false, 0 or an empty list, whatever their default is.
 */
export const migration: MigrationStep = (old, current) => {
  for (const [version, step] of STEPS) if (old.version < version) step(old, current)
}

const takeRoomActivity: MigrationStep = (old, current) => {
  const messages = new Map(old.all("Message").map((message) => [message.id, message]))
  for (const { id, lastMessage, created } of old.all("Room")) {
    const room = current.get(Room, id as string)
    if (room) room.lastActivity = (messages.get(lastMessage)?.created ?? created) as Date
  }
}

/** Makes the client fetch everything again that belongs to a room. */
const forgetMarks: MigrationStep = (_, current) => {
  const unknown = new Date(0) as SyncMark
  setAll(current, Room, { metaSynced: unknown, synced: null })
  setAll(current, Topic, { synced: unknown })
}

/** Deletes messages and invitations, so that they are fetched again in their new form. */
const fetchMessagesAgain: MigrationStep = (old, current) => {
  current.delete(current.all(Invitation))
  current.delete(current.all(Message))
  forgetMarks(old, current)
  for (const { id, lastUpdated } of old.all("Topic")) {
    const topic = current.get(Topic, id as string)
    if (topic) topic.lastActivity = (lastUpdated ?? null) as Date | null
  }
}

const startMonetization: MigrationStep = (_, current) => {
  for (const room of current.all(Room)) {
    room.paidLikesOn = room.type === RoomType.CHANNEL
    room.donationsOn = room.type === RoomType.CHANNEL
    room.donationMessage = DEFAULT_DONATION_MESSAGE
  }
  setAll(current, Message, { isDonated: false })
}

const startFollowing: MigrationStep = (old, current) => {
  setAll(current, Room, { link: null })
  setAll(current, Topic, { link: null })
  setAll(current, User, { link: null, profileLink: null, isFavorite: false })
  for (const { id, publicMembersCount } of old.all("User")) {
    const user = current.get(User, id as string)
    if (user) user.followersCount = (publicMembersCount ?? null) as number | null
  }
}

const nameNotificationChannel: MigrationStep = (_, current) => {
  const channel = current
    .all(Room)
    .filtered("type == $0 LIMIT(1)", RoomType.NOTIFICATION_CHANNEL)[0]
  if (channel) channel.name = notification.notificationChannel()
}

/** The counters of messages have moved to their own records. */
const separateStatistics: MigrationStep = (old, current) => {
  if (old.version === 24) {
    // Fetch all suggestions and patients again.
    if (isYulp) Storage.multiRemove(MEDICAL_SYNC_KEYS).catch(reporting("fetch all patients again"))
    return
  }
  const userTypes = new Set<unknown>(MESSAGE_USER_TYPES)
  for (const message of old.all("Message")) {
    if (!message.uuid || !userTypes.has(message.type)) continue
    current.save(MessageStatistic, {
      uuid: message.uuid,
      roomId: message.roomId,
      paymentCount: message.paymentCount ?? 0,
      paymentAmount: message.paymentAmount ?? 0,
      views: message.views ?? 0,
    })
  }
  const rooms = new Map(current.all(Message).map(({ uuid, roomId }) => [uuid, roomId]))
  for (const { id, messageUUID } of old.all("Reaction")) {
    const reaction = current.get(Reaction, id as string)
    const roomId = rooms.get(messageUUID as string)
    if (reaction && roomId) reaction.roomId = roomId
  }
}

const takeDonations: MigrationStep = (old, current) => {
  for (const { uuid, isDonated } of old.all("Message")) {
    const statistic = isDonated && uuid ? current.get(MessageStatistic, uuid as string) : undefined
    if (statistic) statistic.isDonated = true
  }
}

/** `isCorrected` had two meanings: changed before the message was sent, or still to be deleted. */
const nameUntold: MigrationStep = (old, current) => {
  for (const { id, uuid, state, isCorrected, modified } of old.all("Message")) {
    const message = current.get(Message, id as string)
    if (!message) continue
    if (state === MessageState.REMOVED) {
      // The others were only missing in an answer of the service.
      const isDeleted = isCorrected && (!uuid || (modified as Date).getTime() > 0)
      if (isDeleted) message.untold = "deletion"
    } else if (uuid ? state === MessageState.PROCESSING : isCorrected) message.untold = "change"
  }
}

/**
 * The new text of a sent message was a draft with the id "edit-" and that of the message, which it also
 * quoted. If it quotes another one, the message was deleted, and the text has become a reply.
 */
const nameEdited: MigrationStep = (_, current) => {
  const drafts = current.all(Message).filtered("state == $0", MessageState.DRAFT)
  for (const draft of drafts.snapshot()) {
    const topic = current.get(Topic, draft.topicId ?? "")
    draft.isComment = topic?.type === TopicType.Comment
    const [, editedId] = /^edit-(.+)/.exec(draft.id) ?? []
    if (!editedId) continue
    const copy = current.save(Message, { ...draft.toJSON(), id: generateId() })
    current.delete(draft)
    const { original, ...content } = copy.content ?? {}
    if (original?.id !== editedId) continue
    Object.assign(copy, { editedId, content, originalId: null })
    copy.paymentRule = current.get(Message, editedId)?.paymentRule ?? copy.paymentRule
  }
}

const setAll = <T extends StoredRecord>(
  current: ObjectDatabase,
  type: RecordClass<T>,
  values: Partial<T>,
): void => {
  for (const record of current.all(type)) Object.assign(record, values)
}

const set =
  <T extends StoredRecord>(type: RecordClass<T>, values: Partial<T>): MigrationStep =>
  (_, current) =>
    setAll(current, type, values)

/** Each step runs for databases with a lower version, in this order. */
const STEPS: readonly [version: number, step: MigrationStep][] = [
  [1, takeRoomActivity],
  [2, fetchMessagesAgain],
  [4, set(Topic, { unfollowed: false })],
  [8, set(Room, { isTopicCreationRestricted: false })],
  [9, createAttachments],
  [10, startMonetization],
  [11, set(Room, { isPublic: false })],
  [11, set(User, { numberAvailability: false, oneOnOneAvailability: true })],
  [12, startFollowing],
  [13, completeAttachments],
  [17, repairAttachments],
  [18, set(User, { type: UserType.USER })],
  [18, nameNotificationChannel],
  [18, placeAttachments],
  [19, set(User, { state: UserState.ACTIVE })],
  [20, set(Room, { isOfficial: false })],
  [20, set(Invitation, { isOfficial: false })],
  [25, separateStatistics],
  [26, set(User, { phone: null, fax: null, addresses: [] })],
  [27, takeDonations],
  [28, set(Room, { categories: [], isDefault: false })],
  [29, set(Room, { assistants: [] })],
  [30, set(Topic, { type: TopicType.Standard })],
  [30, set(Message, { commentsEnabled: true })],
  // Earlier versions have moved these marks too far, so that some changes were never fetched.
  [35, forgetMarks],
  [40, nameUntold],
  [41, nameEdited],
]

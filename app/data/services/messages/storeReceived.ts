import {
  type Attachment,
  type DatabaseClient,
  deleteCopy,
  type Message,
  type MessageAttachment,
  Query,
  type RecordValues,
} from "@/data/protocol"
import {
  AttachmentState,
  AttachmentType,
  getMessageIdFromUUID,
  isFile,
  MESSAGE_USER_TYPES,
  MessageState,
  noop,
} from "@/foundation"
import type { ReceivedMessage } from "./types"

/**
 * Stores messages received from the service, and their attachments. Newer stored versions are kept,
 * because replies and events can arrive in any order. Must be called inside a transaction.
 */
export const storeReceived = (db: DatabaseClient, messages: readonly ReceivedMessage[]): void => {
  for (const received of messages) {
    const stored = db.getById("Message", received.id)
    if (stored && !isSame(stored, received)) continue
    const message = newest(stored, received, removedEarly.has(received.uuid))
    if (!message) continue
    if (stored && message.state === MessageState.REMOVED) forgetAttachments(db, stored)
    if (stored && !stored.uuid) moveUnsentBehind(db, stored, message)
    db.saveHandler("Message", [message])
    if (!MESSAGE_USER_TYPES.includes(message.type)) continue
    db.saveHandler("MessageStatistic", [{ uuid: message.uuid, roomId: message.roomId }])
    if (!isGone(message.state)) storeAttachments(db, message)
  }
}

/**
 * Senders choose the ids of their messages, and could choose that of somebody else's message. Until
 * the service has confirmed a message of the viewer, it has no uuid.
 */
export const isSame = (
  stored: Pick<Message, "uuid" | "creatorId">,
  { uuid, creatorId }: Partial<Pick<ReceivedMessage, "uuid" | "creatorId">>,
): boolean => (stored.uuid ? stored.uuid === uuid : stored.creatorId === creatorId)

/**
 * The service gives each message the time at which it has arrived there. Messages that the viewer
 * has written after it, and that are still on their way, must stay below it.
 */
const moveUnsentBehind = (
  db: DatabaseClient,
  { created, roomId }: Message,
  sent: ReceivedMessage,
): void => {
  const later = db
    .getCollection("Message")
    // Few messages have no uuid, so their index makes this fast in rooms with a long history.
    .filtered(`uuid == null AND roomId == $0 AND (${Query.OR("state", ON_THE_WAY)})`, roomId)
    .snapshot()
    .filter((message) => message.created > created)
    .sort((one, other) => one.created.getTime() - other.created.getTime())
  let time = Date.parse(sent.created)
  for (const message of later) {
    time = Math.max(time + 1, message.created.getTime())
    db.saveHandler("Message", [{ id: message.id, created: new Date(time).toISOString() }])
  }
}

const ON_THE_WAY = [MessageState.SENDING, MessageState.PROCESSING]

/**
 * Messages whose removal has arrived before the message itself. The message may still arrive as
 * part of a long history.
 */
const removedEarly = new Set<string>()

/**
 * Marks messages as removed or moved. If a message is not stored yet, it is marked when it arrives.
 * Must be called inside a transaction.
 */
export const storeRemoval = (
  db: DatabaseClient,
  uuids: readonly string[],
  state: MessageState,
): void => {
  for (const uuid of uuids) {
    const id = getMessageIdFromUUID(uuid)
    const stored = db.getById("Message", id)
    if (stored && state === MessageState.REMOVED) forgetAttachments(db, stored)
    if (stored) db.saveHandler("Message", [{ id, state }])
    else removedEarly.add(uuid)
  }
}

/**
 * Removes the files of a deleted message from the room and from this device. If another message
 * forwards such a file, it is downloaded again.
 */
const forgetAttachments = (db: DatabaseClient, { id, content }: Message): void => {
  for (const { url = "" } of content?.attachments ?? []) {
    const stored = db.getById("Attachment", url)
    if (stored?.messageId !== id) continue
    if (stored.path) deleteCopy(stored.path).catch(noop)
    const nowhere = { roomId: "", topicId: null, messageId: null, path: null, signature: null }
    db.saveHandler("Attachment", [{ url, ...nowhere }])
  }
}

/** Returns the version of a message to store, or nothing if the stored one is newer. */
export const newest = (
  stored: Pick<Message, "uuid" | "state" | "modified" | "read"> | undefined,
  received: ReceivedMessage,
  isRemoved = false,
): ReceivedMessage | undefined => {
  if (isRemoved) return { ...received, state: MessageState.REMOVED }
  // Without a uuid, the stored message is the sender's local copy. Replace it.
  if (!stored?.uuid) return received
  if (isGone(stored.state) && !isGone(received.state)) return undefined
  const age = stored.modified.getTime() - Date.parse(received.modified)
  // The viewer has edited the message, and the edit is still being sent.
  if (age > 0 || (age === 0 && stored.state === MessageState.PROCESSING)) return undefined
  // The service may not know yet that the message was read on this device.
  return stored.read ? { ...received, read: true } : received
}

/** Removed and moved messages never become visible again. */
export const isGone = (state?: string | null): boolean =>
  state === MessageState.REMOVED || state === MessageState.MOVED

const storeAttachments = (db: DatabaseClient, message: ReceivedMessage): void => {
  for (const attachment of message.content?.attachments ?? []) {
    const { url } = attachment
    if (!url) continue
    const stored = db.getById("Attachment", url)
    const isShownElsewhere = isShown(db, stored?.messageId) && stored?.messageId !== message.id
    db.saveHandler("Attachment", [
      {
        ...describeAttachment({ ...attachment, url }, stored),
        // A forwarded file stays with the message that contained it first.
        ...(!isShownElsewhere && {
          messageId: message.id,
          roomId: message.roomId,
          topicId: message.topicId,
          created: attachment.created ?? message.created,
        }),
      },
    ])
  }
}

const isShown = (db: DatabaseClient, messageId?: string | null): boolean => {
  const message = messageId ? db.getById("Message", messageId) : undefined
  return message !== undefined && !isGone(message.state)
}

/** Older clients have swapped `type` and `state`. */
export const describeAttachment = (
  {
    url,
    thumbnailUrl,
    name,
    size,
    contentType,
    order,
    ...sent
  }: MessageAttachment & { url: string },
  stored?: Pick<Attachment, "path" | "state" | "order">,
): RecordValues<Attachment> & { url: string } => {
  const types: readonly (string | undefined)[] = Object.values(AttachmentType)
  const states: readonly (string | undefined)[] = Object.values(AttachmentState)
  const guessed = isFile(url) ? AttachmentType.FILES : AttachmentType.MEDIA
  const state = states.includes(sent.state) ? sent.state : AttachmentState.UPLOADED
  return {
    url,
    thumbnailUrl,
    name,
    size,
    contentType,
    order: order ?? stored?.order,
    type: types.includes(sent.type) ? sent.type : guessed,
    // The service doesn't know the state of the local file.
    state: stored?.path ? stored.state : state,
  }
}

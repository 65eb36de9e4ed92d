import {
  type Attachment,
  type DatabaseClient,
  deleteCopy,
  type Message,
  type MessageAttachment,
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
 * Stores messages of the service with their files, within a write. What is here already and newer
 * stays: replies and frames overtake each other.
 */
export const storeReceived = (db: DatabaseClient, messages: readonly ReceivedMessage[]): void => {
  for (const received of messages) {
    const stored = db.getById("Message", received.id)
    const message = newest(stored, received, removedEarly.has(received.uuid))
    if (!message) continue
    if (stored && message.state === MessageState.REMOVED) forgetAttachments(db, stored)
    db.saveHandler("Message", [message])
    if (!MESSAGE_USER_TYPES.includes(message.type)) continue
    db.saveHandler("MessageStatistic", [{ uuid: message.uuid, roomId: message.roomId }])
    if (!isGone(message.state)) storeAttachments(db, message)
  }
}

/** Removals that came before their message, which may be on its way within a long history. */
const removedEarly = new Set<string>()

/** Within a write. Messages that are not here yet will be taken as removed when they come. */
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
 * With a message that is deleted its files leave the room and this device. A message that forwards
 * one finds it by its address, and fetches it again.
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

/** What to store of a received message; nothing when the stored one is newer. */
export const newest = (
  stored: Pick<Message, "uuid" | "state" | "modified" | "read"> | undefined,
  received: ReceivedMessage,
  isRemoved = false,
): ReceivedMessage | undefined => {
  if (isRemoved) return { ...received, state: MessageState.REMOVED }
  // Without a uuid it is the sender's own copy, which waits for this one.
  if (!stored?.uuid) return received
  if (isGone(stored.state) && !isGone(received.state)) return undefined
  const age = stored.modified.getTime() - Date.parse(received.modified)
  // What the viewer has changed meanwhile is on its way to the service.
  if (age > 0 || (age === 0 && stored.state === MessageState.PROCESSING)) return undefined
  // The service may not know yet what was read here.
  return stored.read ? { ...received, read: true } : received
}

/** Removed and moved messages never come back. */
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
        // A forwarded file stays with the message that brought it first.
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

/** Older clients sent type and state in each other's place. */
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
    // The state of the file on this device is known here alone.
    state: stored?.path ? stored.state : state,
  }
}

import { type DatabaseClient, deleteCopy, type Message, Query } from "@/data/protocol"
import { getMessageIdFromUUID, MESSAGE_USER_TYPES, MessageState, MessageType } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { isSameVersion, keepCorrection } from "../sending/corrections"
import { keepUnsentEdit } from "../sending/drafts"
import { keepMovedRead, markReadElsewhere, type ReadUntil } from "./reading"
import { isEdit, isGone, MISSING } from "./situations"
import type { ReceivedMessage } from "./types"

/**
 * Stores messages received from the service. Newer stored versions are kept,
 * because replies and events can arrive in any order. Must be called inside a transaction.
 *
 * @param readUntil the same map for all parts of an answer, see `markReadElsewhere`
 */
export const storeReceived = (
  db: DatabaseClient,
  messages: readonly ReceivedMessage[],
  readUntil: ReadUntil = new Map(),
): void => {
  for (const received of markReadElsewhere(db, messages, readUntil)) {
    const stored = db.getById("Message", received.id)
    if (stored && !isSame(stored, received)) continue
    const message = newest(stored, received, removedEarly.has(received.uuid))
    if (!message) continue
    if (stored && isGone(message.state)) keepUnsentEdit(db, stored)
    if (stored && message.state === MessageState.REMOVED) forgetAttachments(db, stored)
    if (stored && !stored.uuid) moveUnsentBehind(db, message, stored.created)
    // The message for which the topic was created must not be above this notice for a moment.
    if (!stored && message.type === MessageType.TOPIC_CREATED) moveUnsentBehind(db, message)
    db.saveHandler("Message", [{ untold: null, ...message }])
    if (!MESSAGE_USER_TYPES.includes(message.type)) continue
    db.saveHandler("MessageStatistic", [{ uuid: message.uuid, roomId: message.roomId }])
  }
  keepMovedRead(db, messages)
}

/**
 * Whether a received message is the stored one with the same id, and not another user's message. The
 * sender's client chooses the id, so it could use that of a message from somebody else. The uuid comes
 * from the service. The viewer's own messages have none until the service confirms them.
 */
export const isSame = (
  stored: Pick<Message, "uuid" | "creatorId">,
  { uuid, creatorId }: Partial<Pick<ReceivedMessage, "uuid" | "creatorId">>,
): boolean => (stored.uuid ? stored.uuid === uuid : stored.creatorId === creatorId)

/**
 * The service gives each message the time at which it has arrived there. Messages that the viewer
 * has written after it, and that are still on their way, must stay below it.
 *
 * @param written when the viewer has written it. By default, all messages on their way stay below it.
 */
const moveUnsentBehind = (
  db: DatabaseClient,
  { roomId, created }: ReceivedMessage,
  written = new Date(0),
): void => {
  const later = db
    .getCollection("Message")
    // Few messages have no uuid, so their index makes this fast in rooms with a long history.
    .filtered(`uuid == null AND roomId == $0 AND (${Query.OR("state", ON_THE_WAY)})`, roomId)
    .snapshot()
    .filter((message) => message.created > written)
    .sort((one, other) => one.created.getTime() - other.created.getTime())
  let time = Date.parse(created)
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
    if (stored) keepUnsentEdit(db, stored)
    if (stored && state === MessageState.REMOVED) forgetAttachments(db, stored)
    if (stored) db.saveHandler("Message", [{ id, state, untold: null }])
    else removedEarly.add(uuid)
  }
}

/**
 * Deletes the copies of a deleted message's files from this device. If another message shows such a
 * file, it is downloaded again.
 */
const forgetAttachments = (db: DatabaseClient, { id, content }: Message): void => {
  for (const { url = "" } of content?.attachments ?? []) {
    const copy = db.getById("Attachment", url)
    if (copy?.messageId !== id) continue
    if (copy.path) deleteCopy(copy.path).catch(reporting("delete a file of a deleted message"))
    db.deleteObject(copy)
  }
}

/** Returns the version of a message to store, or nothing if the stored one is newer. */
export const newest = (
  stored: Message | undefined,
  received: ReceivedMessage,
  isRemoved = false,
): (ReceivedMessage & Partial<Pick<Message, "untold">>) | undefined => {
  if (isRemoved) return { ...received, state: MessageState.REMOVED }
  // Without a uuid, the stored message is the sender's local copy. Replace it.
  if (!stored?.uuid) {
    if (!stored || isGone(received.state)) return received
    const { state, untold } = stored
    if (state === MessageState.REMOVED) return { ...received, state, untold }
    const isOutdated = untold === "change" && !isSameVersion(stored, received)
    return isOutdated ? keepCorrection(stored, received) : received
  }
  const isMissing = stored.modified.getTime() === MISSING.getTime()
  if (isGone(stored.state) && !isGone(received.state) && !isMissing) return undefined
  const age = stored.modified.getTime() - Date.parse(received.modified)
  // The viewer has edited the message, and the edit is still being sent.
  if (age > 0 || (age === 0 && isEdit(stored))) return undefined
  // The service only knows an earlier edit so far.
  if (isEdit(stored) && !isGone(received.state) && !isSameVersion(stored, received))
    return keepCorrection(stored, received)
  // The service may not know yet that the message was read on this device.
  return stored.read ? { ...received, read: true } : received
}

import type { DatabaseClient, Message, Room } from "@/data/protocol"
import { ignoreUnreachable } from "@/platform/analytics"
import type { Api } from "../Api"
import { UNREAD_IN_ROOM } from "../messages/filters"
import { sendReadMarks } from "../messages/readMarks"

/**
 * After a time without a connection, the device may only know the last message of a room until its
 * history is fetched. If the viewer reads that message, the service also counts those before it as
 * read, although the viewer can't see them yet. So messages after such a gap stay unread until the
 * gap is closed.
 *
 * For each room with a gap, this contains the messages after it that the viewer has seen.
 */
const gaps = new WeakMap<Room, Set<Message>>()

/** Call this when the device may have missed messages, and knows the last ones. */
export const findGaps = (api: Api): void => {
  for (const room of api.db.getCollection("Room").snapshot()) {
    const { id: roomId, lastMessage, isPeeked } = room
    const seen = gaps.get(room)
    // Otherwise the room would stay unread until the viewer opens it again.
    if (seen?.size)
      api.syncMessages({ roomId }).catch(ignoreUnreachable("fetch the messages of a room"))
    else if (!isPeeked && lastMessage?.read === false && isAfterGap(room, lastMessage))
      gaps.set(room, new Set())
  }
}

const isAfterGap = ({ synced }: Room, { created, isComment }: Message): boolean =>
  !isComment && created > (synced ?? 0)

/** Returns those of the messages that can be marked as read now, and remembers the others. */
export const selectBeforeGap = (
  db: DatabaseClient,
  roomId: string,
  messages: readonly Message[],
): readonly Message[] => {
  const room = db.getById("Room", roomId)
  const seen = room && gaps.get(room)
  if (!seen) return messages
  for (const message of messages) if (isAfterGap(room, message)) seen.add(message)
  return messages.filter((message) => !seen.has(message))
}

/**
 * Call this when the history of the room is stored, or if the service refuses it. Marks what the
 * viewer has seen as read, up to the first message that was missing.
 */
export const closeGap = (api: Api, roomId: string): void => {
  const { db } = api
  const room = db.getById("Room", roomId)
  const seen = room && gaps.get(room)
  if (!seen) return
  gaps.delete(room)
  const unread = db
    .getCollection("Message")
    .filtered(`roomId == $0 AND ${UNREAD_IN_ROOM} SORT(created ASC)`, roomId)
  const read: Message[] = []
  const topicsWithMissing = new Set<string | null>()
  for (const message of seen.size ? unread.snapshot() : []) {
    if (!seen.has(message)) topicsWithMissing.add(message.topicId)
    else if (!topicsWithMissing.has(message.topicId)) read.unshift(message)
  }
  if (!read.length) return
  sendReadMarks(api, { roomId }, read)
  db.safeSave(
    "Message",
    read.map(({ id }) => ({ id, read: true })),
  )
}

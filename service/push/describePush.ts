import {
  EventType,
  MessageType,
  RoomType,
  TopicName,
} from "../../app/foundation/constants/enums.ts"
import type { Account, Content, Message, Room } from "../store/records.ts"
import type { Store } from "../store/store.ts"
import { messageFor, userFor } from "../store/wire.ts"

/**
 * The text of the notification and where it leads. Nothing else of the message is sent: the client
 * fetches it when it is opened.
 */
export const describePush = (store: Store, viewer: Account, room: Room, message: Message) => {
  const { id, uuid, roomId, topicId, type } = message
  const author = userFor(viewer, store.accounts.get(message.creatorId) ?? viewer)
  const userName = author.nameAlias ?? author.name ?? ""
  const roomName = room.type === RoomType.DIRECT ? userName : (room.name ?? "")
  const topicName = store.topics.get(topicId)?.name ?? ""
  const { content } = messageFor(store, viewer, message)
  const frame = { event: EventType.MESSAGE_ADDED, data: { id, uuid, roomId, topicId, type } }
  return {
    notificationId: id,
    title: `${roomName}#${topicName === TopicName.GENERAL ? "General" : topicName}`,
    body:
      type === MessageType.ATTACHMENT
        ? `${userName} sent a file`
        : `${userName}: ${textOf(type, content)}`,
    data: { message: JSON.stringify(frame) },
  }
}

const textOf = (type: MessageType, { message, preview }: Content): string => {
  if (type === MessageType.VOICE) return "Voice message"
  const text = message ?? String(preview ?? "")
  return text.replace(MENTION, "@$1").slice(0, MOST_SHOWN)
}

/** Mentions are stored with the id and the name of the user. */
const MENTION = /ºº\d+\$(.+?)ºº/g

/** Phones show a few lines, and push services refuse more than 4 kilobytes. */
const MOST_SHOWN = 300

/*
 * Builds message records and adds those that the service writes itself. `newMessage` fills in the
 * defaults for every message, including the ones users write. `addNotice` stores such a record and
 * tells the room, and `notifyAccount` uses it for an account's own notification channel.
 */
import {
  EventType,
  MessageState,
  type MessageType,
  PaymentRule,
  RoomType,
  type TopicName,
} from "../../app/foundation/constants/enums.ts"
import type { Service } from "../service.ts"
import type { Content, Message, Room, Topic } from "../store/records.ts"
import { newMessageId, nextMessageTime, uuidOfMessage } from "../store/store.ts"
import { tellMessage } from "./tell.ts"

/** Adds a message from the service itself: members who joined or left, new topics, receipts. */
export const addNotice = (
  service: Service,
  room: Room,
  topic: Topic,
  creatorId: number,
  type: MessageType,
  content: Content = {},
  event: EventType = EventType.MESSAGE_ADDED,
): Message => {
  const message = service.store.addMessage(
    newMessage({ creatorId, roomId: room.id, topicId: topic.id, type, content }),
  )
  tellMessage(service, room, event, message)
  return message
}

/** Adds a message to the account's notification channel. `senderId` is the user who caused it. */
export const notifyAccount = (
  service: Service,
  accountId: number,
  topicName: TopicName,
  senderId: number,
  type: MessageType,
  content: Content,
): void => {
  const { store } = service
  // Without a notification channel, or without a topic of that name in it, the notification is
  // dropped silently.
  const channel = store
    .roomsOf(accountId)
    .find((room) => room.type === RoomType.NOTIFICATION_CHANNEL)
  const topic = channel && store.topicsOf(channel.id).find(({ name }) => name === topicName)
  if (topic) addNotice(service, channel, topic, senderId, type, { senderId, ...content })
}

export const newMessage = (
  fields: Pick<Message, "creatorId" | "roomId" | "topicId" | "type" | "content"> & Partial<Message>,
): Message => {
  const id = fields.id ?? newMessageId()
  const created = fields.created ?? nextMessageTime()
  // The order matters: `fields` override the defaults above them, while the values below can't be
  // overridden. So `uuid` always matches `id`, and a new message has equal `created` and
  // `modified` times.
  return {
    state: MessageState.NEW,
    mentions: [],
    isComment: false,
    commentsEnabled: true,
    paymentRule: PaymentRule.FREE,
    currency: "USD",
    ...fields,
    id,
    uuid: uuidOfMessage(id),
    created,
    modified: created,
  }
}

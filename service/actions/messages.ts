/*
 * Checks and carries out what members do with messages, then tells the room about it. Each
 * operation looks up its records through `find.ts`, which refuses strangers, then demands the
 * specific permission, changes the store and sends events last. Operations on several messages
 * check all of them before they change the first, so a refusal leaves nothing half done. Removed
 * and moved messages stay in the store with a state that says so.
 */
import {
  EventContentType,
  EventType,
  MessageState,
  MessageType,
  PaymentRule,
  TopicType,
} from "../../app/foundation/constants/enums.ts"
import { answerSoon } from "../community/answers.ts"
import { checkFiles } from "../files/checkFiles.ts"
import { asFields, asList, asText, asTexts, type Fields } from "../http/fields.ts"
import { badRequest, forbidden, notFound } from "../http/refusal.ts"
import {
  deleteMessage,
  demand,
  editMessage,
  moveMessage,
  switchCommentsOfMessage,
  WRITTEN_TYPES,
  write,
} from "../permissions.ts"
import type { Service } from "../service.ts"
import type { Account, Content, Message, Room, Topic } from "../store/records.ts"
import { newMessageId, now, uuidOfMessage } from "../store/store.ts"
import { messageFor } from "../store/wire.ts"
import { findOwnMessage, findOwnRoom, findTopic, findTopicOrFirst } from "./find.ts"
import { newMessage } from "./notices.ts"
import { giveUpPayments } from "./payments.ts"
import { withdrawProduct } from "./products.ts"
import { audienceOf, type Sender, tellMembers, tellMessage, tellReactions } from "./tell.ts"
import { changeRoomTopic } from "./topics.ts"

/** Operations on messages, shared by the HTTP endpoints and the websocket frames. */

export const addMessage = (
  service: Service,
  account: Account,
  fields: Fields,
  sender?: Sender,
): Message => {
  const { store } = service
  const room = findOwnRoom(store, account, fields.roomId)
  const topic = findTopicOrFirst(store, room, fields.topicId)
  const id = asText(fields.id)
  // The client chooses the id, which makes sending repeatable. The id must belong to the same
  // author and room, or one user could get hold of another's message by repeating its id.
  const sent = store.messagesById.get(id)
  if (sent && (sent.creatorId !== account.id || sent.roomId !== room.id))
    throw badRequest("This message id is taken")
  // A client that lost the connection before the echo sends the same message again.
  const message = sent ?? createMessage(service, account, room, topic, fields)
  // Also told for a repeated message, since the sender still waits for its echo. Only a new one
  // may cause an answer, or each retry would cause another.
  tellMessage(service, room, EventType.MESSAGE_ADDED, message, sender)
  if (!sent) answerSoon(service, room, message)
  return message
}

export const changeMessage = (service: Service, account: Account, fields: Fields): Message => {
  const { store } = service
  const subject = findOwnMessage(store, account, fields.roomId, fields.uuid)
  const { room, message } = subject
  if (isGone(message)) throw notFound("Message")
  demand(editMessage, subject)
  // Uses the stored type and payment rule, so an edit can't turn a paid post into a free one. It
  // throws before anything is assigned, which leaves a refused edit without effect.
  message.content = readContent(message.type, message.paymentRule, fields.content)
  message.mentions = asTexts(fields.mentions)
  // A missing price or currency keeps the old value.
  if (message.paymentRule === PaymentRule.PAID) {
    if (typeof fields.viewCost === "number") message.viewCost = fields.viewCost
    message.currency = asText(fields.currency) || message.currency
  }
  message.state = MessageState.EDITED
  message.modified = now()
  tellMessage(service, room, EventType.MESSAGE_CHANGED, message)
  return message
}

export const isGone = ({ state }: Message): boolean =>
  state === MessageState.REMOVED || state === MessageState.MOVED

export const removeMessages = (
  service: Service,
  account: Account,
  roomId: unknown,
  uuids: string[],
): void => {
  const { store } = service
  const room = findOwnRoom(store, account, roomId)
  // Runs to the end before the loop below. If the third of three messages may not be deleted, the
  // first two remain as well.
  const messages = uuids.map((uuid) => {
    const subject = findOwnMessage(store, account, roomId, uuid)
    demand(deleteMessage, subject)
    return subject.message
  })
  for (const message of messages) {
    giveUpPayments(store, ({ messageUuid }) => messageUuid === message.uuid)
    withdrawProduct(store, message)
    message.state = MessageState.REMOVED
    // The record itself stays, so that its uuid can still be looked up, but nothing of what was
    // written is kept.
    message.content = {}
    message.modified = now()
  }
  // Only standard topics are unpinned. A comment topic uses `pinnedMessage` to refer to the
  // message it belongs to.
  for (const topic of store.topicsOf(room.id))
    if (topic.type === TopicType.Standard && uuids.includes(topic.pinnedMessage ?? "")) {
      topic.pinnedMessage = null
      changeRoomTopic(service, room, EventType.TOPIC_CHANGED, topic)
    }
  tellMembers(service, room, {
    event: EventType.MESSAGE_REMOVED,
    contentType: EventContentType.MESSAGE,
    data: {
      state: MessageState.REMOVED,
      messageUuids: uuids,
      roomId: room.id,
      topicId: messages[0]?.topicId,
    },
  })
}

/** Copies messages into another topic and marks the originals as moved. */
export const moveMessages = (
  service: Service,
  account: Account,
  roomId: unknown,
  newTopicId: unknown,
  uuids: string[],
): void => {
  const { store } = service
  const room = findOwnRoom(store, account, roomId)
  const target = findTopic(store, room, newTopicId)
  const movedFrom = uuids.map((uuid) => {
    const subject = findOwnMessage(store, account, roomId, uuid)
    demand(moveMessage, subject)
    const { message } = subject
    if (isGone(message)) throw notFound("Message")
    return message
  })
  // Moving also writes into the target, so the account needs both permissions. Nothing has changed
  // up to here.
  demand(write, { store, account, room, topic: target })

  const movedTo = movedFrom.map((message) => {
    const id = newMessageId()
    // Made before the original is marked as moved, so the copy keeps its state, such as EDITED,
    // and its creation time. Both share one `content` object; the operations here replace that
    // object and don't change it in place.
    const copy = { ...message, id, uuid: uuidOfMessage(id), topicId: target.id, modified: now() }
    copy.isComment = target.type === TopicType.Comment
    const reactions = store.reactions.get(message.uuid)
    // Reactions are stored by uuid and would be lost to the copy without an entry of their own.
    if (reactions) store.reactions.set(copy.uuid, { ...reactions, modified: copy.modified })
    giveUpPayments(store, ({ messageUuid }) => messageUuid === message.uuid)
    message.state = MessageState.MOVED
    message.modified = copy.modified
    return store.addMessage(copy)
  })
  // Built separately for each viewer, because `messageFor` depends on who is looking.
  service.connections.tell(audienceOf(room), (viewer) => ({
    event: EventType.MESSAGES_MOVED,
    contentType: EventContentType.MOVED_MESSAGES,
    data: {
      movedFrom: movedFrom.map((message) => messageFor(store, viewer, message)),
      movedTo: movedTo.map((message) => messageFor(store, viewer, message)),
    },
  }))
  for (const topic of store.topicsOf(room.id)) {
    // `movedTo` has the order of `uuids`: if the second uuid is pinned, the second copy is found.
    // For a topic without a moved message `indexOf` gives -1, and the result is undefined.
    const copy = movedTo[uuids.indexOf(topic.pinnedMessage ?? "")]
    if (!copy) continue
    // A comment thread follows its message. A pinned message that has left the topic is unpinned.
    topic.pinnedMessage = topic.type === TopicType.Comment ? copy.uuid : null
    changeRoomTopic(service, room, EventType.TOPIC_CHANGED, topic)
  }
  tellReactions(
    service,
    room,
    movedTo.filter(({ uuid }) => store.reactions.has(uuid)),
  )
}

export const toggleComments = (
  service: Service,
  account: Account,
  roomId: unknown,
  uuid: unknown,
): void => {
  const subject = findOwnMessage(service.store, account, roomId, uuid)
  const { room, message } = subject
  demand(switchCommentsOfMessage, subject)
  message.commentsEnabled = !message.commentsEnabled
  message.modified = now()
  tellMessage(service, room, EventType.MESSAGE_CHANGED, message)
}

const createMessage = (
  { store }: Service,
  account: Account,
  room: Room,
  topic: Topic,
  fields: Fields,
) => {
  const isComment = topic.type === TopicType.Comment
  // A comment topic names its message in `pinnedMessage`. Comments need both the room's switch and
  // that of the message, and a message that can't be found counts as switched off.
  const commented = isComment ? store.messages.get(topic.pinnedMessage ?? "") : undefined
  // The client recognises this refusal by its text.
  if (isComment && !(room.commentsOn && commented?.commentsEnabled))
    throw forbidden("Comments are disabled")
  demand(write, { store, account, room, topic })
  const type = WRITTEN_TYPES.find((one) => one === fields.type)
  if (!type) throw badRequest("Messages of this type are made by the service")
  // An unknown rule counts as FREE, whereas an unknown type above is refused.
  const paymentRule =
    Object.values(PaymentRule).find((rule) => rule === fields.paymentRule) ?? PaymentRule.FREE
  const id = asText(fields.id)
  return store.addMessage(
    newMessage({
      ...(MESSAGE_ID.test(id) && { id }),
      creatorId: account.id,
      roomId: room.id,
      topicId: topic.id,
      type,
      content: readContent(type, paymentRule, fields.content),
      mentions: asTexts(fields.mentions),
      isComment,
      commentsEnabled: fields.commentsEnabled !== false,
      paymentRule,
      currency: asText(fields.currency) || "USD",
      ...(typeof fields.viewCost === "number" && { viewCost: fields.viewCost }),
    }),
  )
}

/**
 * 16 lowercase hex digits. Any other id is dropped, and `newMessage` makes one.
 */
const MESSAGE_ID = /^[\da-f]{16}$/

/**
 * Checks files on the content itself and on each attachment. A text of 10,000 characters passes,
 * one of 10,001 doesn't. Only a free TEXT message needs text; other types and paid posts may go
 * without.
 */
const readContent = (type: MessageType, paymentRule: PaymentRule, value: unknown): Content => {
  const content = asFields(value)
  const text = asText(content.message)
  for (const fields of [content, ...asList(content.attachments).map(asFields)]) checkFiles(fields)
  if (text.length > 10_000) throw badRequest("This message is too long")
  if (type === MessageType.TEXT && paymentRule === PaymentRule.FREE && !text)
    throw badRequest("This message is empty")
  return content
}

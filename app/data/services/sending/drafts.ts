import type { DatabaseClient, Message } from "@/data/protocol"
import {
  DEFAULT_TOPIC_ID,
  generateId,
  getMessageIdFromUUID,
  isPayPost,
  MessageState,
  MessageType,
  PaymentRule,
  topicState,
} from "@/foundation"
import type { Api } from "../Api"
import { findCurrent } from "../messages/findCurrent"
import { isEdit } from "../messages/situations"
import { createRow } from "./createRow"
import { readOutgoing } from "./outgoingMessages"
import type { EditedMessage } from "./types"

// A draft is a message with the state DRAFT. When the viewer sends it, the new message gets the same id
// and so replaces the draft. The new text of a sent message is a draft, too: `editedId` names the message.

/** The drafts of a conversation return only there. */
export type Conversation = {
  roomId: string
  /** The topic of the comments on a message. By default, the conversation is the chat of the room. */
  threadId?: string
  /** Set for paid posts, which have their own screen. The chat would send them for free. */
  paymentRule?: PaymentRule
}

/**
 * Finds what the viewer has begun to write in a conversation, the latest first. A text belongs to all
 * topics of the chat. An edit belongs to the topic in which it was begun, and to the one to which its
 * message was moved since then. That of a paid post is only found with `findDraftOf`. If the edited
 * message or its topic was deleted, the text is a draft like any other.
 */
export const findDrafts = (
  api: Api,
  { roomId, threadId, paymentRule = PaymentRule.FREE }: Conversation,
  topicId: string,
): Message[] =>
  (api.getDraftMessages({ roomId })[0]?.snapshot() ?? []).filter((draft) => {
    if (draft.paymentRule !== paymentRule) return false
    if (threadId ? draft.topicId !== threadId : draft.isComment) return false
    const edited = findEdited(api, draft)
    if (!edited) return true
    const isMovedHere = edited.id !== draft.editedId && edited.topicId === topicId
    return (draft.topicId === topicId || isMovedHere) && !isPayPost(paymentRule)
  })

/** Finds the new text that the viewer has begun for a sent message. */
export const findDraftOf = (db: DatabaseClient, edited: Pick<Message, "id">): Message | undefined =>
  db
    .getCollection("Message")
    .filtered("editedId == $0 AND state == $1 LIMIT(1)", edited.id, MessageState.DRAFT)[0]

/** Finds the message that gets the text of a draft. It may have been moved to another topic. */
export const findEdited = (api: Api, { editedId }: Message): Message | undefined => {
  const { db } = api
  const edited = db.getById("Message", editedId ?? "")
  const current = edited && findCurrent(api, edited)
  const topic = db.getById("Topic", current?.topicId ?? "")
  return topic?.state === topicState.DELETED ? undefined : current
}

/**
 * Keeps the new text of a message as a draft, because the service has not accepted the edit. Call this
 * inside a transaction, before the message gets its old text back.
 */
export const keepEdit = (db: DatabaseClient, edited: EditedMessage): void => {
  const { roomId, topicId, isComment, creatorId, paymentRule, viewCost, currency } = edited
  const message = edited.content?.message
  const stored = db.getById("Message", getMessageIdFromUUID(edited.uuid))
  // The viewer may have changed the text once more since then.
  if (!message || message !== stored?.content?.message || findDraftOf(db, stored)) return
  const draft = {
    roomId,
    // Without a topic, the edit was made in the view of all topics.
    topicId: topicId ?? DEFAULT_TOPIC_ID,
    isComment,
    type: MessageType.TEXT,
    state: MessageState.DRAFT,
    content: { message },
    editedId: stored.id,
    paymentRule,
    viewCost,
    currency,
  }
  const row = createRow(db, draft, { id: generateId(), isWaiting: false })
  db.saveHandler("Message", [{ ...row, creatorId }])
}

/** Call this inside a transaction before a message is stored as deleted or moved. */
export const keepUnsentEdit = (db: DatabaseClient, message: Message): void => {
  if (!isEdit(message) || deletedByViewer.has(message)) return
  keepEdit(db, readOutgoing(db, message.id) as EditedMessage)
}

/** The messages that the viewer deletes on this device. Their edits are no longer needed. */
export const deletedByViewer = new WeakSet<Message>()

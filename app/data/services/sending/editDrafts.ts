import type { DatabaseClient, Message } from "@/data/protocol"
import { isPayPost, MessageState, MessageType, PaymentRule } from "@/foundation"
import { isEdit } from "../messages/situations"
import { createRow } from "./createRow"
import type { OutgoingMessage } from "./types"

type Edited = Pick<Message, "id" | "roomId"> & { uuid?: string | null; paymentRule?: PaymentRule }

/**
 * Creates a draft that contains the new text of a sent message, so that the user can continue the
 * edit.
 */
export const describeEditDraft = (
  edited: Edited,
  {
    topicId,
    text,
    ...price
  }: { topicId?: string | null; text: string; viewCost?: number; currency?: string },
): OutgoingMessage => {
  const { id, uuid, roomId, paymentRule = PaymentRule.FREE } = edited
  return {
    ...price,
    id: nameEditDraft(edited),
    roomId,
    topicId,
    type: MessageType.TEXT,
    paymentRule,
    state: MessageState.DRAFT,
    content: { message: text, original: { id, uuid: uuid ?? undefined, roomId } },
  }
}

export const nameEditDraft = ({ id }: Pick<Message, "id">): string => PREFIX + id

export const isEditDraft = ({ id }: Pick<Message, "id">): boolean => id.startsWith(PREFIX)

const PREFIX = "edit-"

/**
 * Call this before a message is stored as deleted or moved. If the service hasn't received the
 * viewer's last edit, this keeps the new text as a draft, and the composer says what has happened.
 * Must be called inside a transaction.
 */
export const keepUnsentEdit = (db: DatabaseClient, message: Message): void => {
  const { content, topicId, creatorId, paymentRule } = message
  const text = content?.message
  if (!isEdit(message) || !text) return
  // Paid posts are edited on their own screen, which doesn't open for this one any more.
  if (deletedByViewer.has(message) || isPayPost(paymentRule)) return
  // The viewer has begun to change the text once more.
  if (db.getById("Message", nameEditDraft(message))) return
  const draft = describeEditDraft(message, { topicId, text })
  const row = createRow(db, draft, { id: nameEditDraft(message), isWaiting: false })
  db.saveHandler("Message", [{ ...row, creatorId }])
}

/** The messages that the viewer deletes on this device. Their edits are no longer needed. */
export const deletedByViewer = new WeakSet<Message>()

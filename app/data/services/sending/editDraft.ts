import type { Message } from "@/data/protocol"
import { MessageState, MessageType, PaymentRule } from "@/foundation"
import type { OutgoingMessage } from "./types"

type Edited = Pick<Message, "id" | "roomId"> & { uuid?: string | null }

/**
 * Creates a draft that contains the new text of a sent message, so that the user can continue the
 * edit.
 */
export const describeEditDraft = (
  edited: Edited,
  { topicId, text }: { topicId?: string | null; text: string },
): OutgoingMessage => {
  const { id, uuid, roomId } = edited
  return {
    id: nameEditDraft(edited),
    roomId,
    topicId,
    type: MessageType.TEXT,
    paymentRule: PaymentRule.FREE,
    state: MessageState.DRAFT,
    content: { message: text, original: { id, uuid: uuid ?? undefined, roomId } },
  }
}

export const nameEditDraft = ({ id }: Pick<Message, "id">): string => PREFIX + id

export const isEditDraft = ({ id }: Pick<Message, "id">): boolean => id.startsWith(PREFIX)

const PREFIX = "edit-"

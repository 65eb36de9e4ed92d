import type { Message, MessageContent } from "@/data/protocol"
import type { OutgoingMessage } from "@/data/services"
import { MessageType, PaymentRule, SERVICE_TOPIC_IDS } from "@/foundation"
import type { Contents } from "../composition"
import { getMentionsFromMessage } from "../field/shownText"

export type Place = {
  roomId: string
  topicId: string
  /** Set if the topic has to be created for the message. */
  newTopicName?: string
}

/** Describes the message to send for a text and its attachments. */
export const describeText = (
  place: Place,
  { text, attachments, quoted, viewCost, currency }: Contents,
  paymentRule: PaymentRule = PaymentRule.FREE,
): OutgoingMessage => {
  const message = text.trim()
  return {
    ...place,
    viewCost,
    currency,
    type: attachments.length ? MessageType.ATTACHMENT : MessageType.TEXT,
    paymentRule,
    mentions: getMentionsFromMessage({ value: message }),
    content: {
      message,
      // Attachments are uploaded in parallel, so each one stores its position.
      attachments: attachments.map((attachment, order) => ({ ...attachment, order })),
      original: quoted && referTo(quoted),
    },
  }
}

/** `url` is the path of the recording. */
export const describeVoice = (
  place: Place,
  { url, quoted }: { url: string; quoted?: Referred },
): OutgoingMessage => ({
  ...place,
  type: MessageType.VOICE,
  paymentRule: PaymentRule.FREE,
  content: { url, original: quoted && referTo(quoted) },
})

/** The copy of the quoted message that is sent before a reply in another topic. */
export const describeQuotedCopy = (
  place: Place,
  quoted: Referred & Pick<Message, "type" | "content">,
): OutgoingMessage => ({
  ...place,
  type: quoted.type,
  paymentRule: PaymentRule.FREE,
  content: {
    ...quoted.content,
    original: { ...referTo(quoted), topicId: quoted.topicId ?? undefined },
  },
})

/** The request that saves an edited message. */
export const describeEdit = (
  { roomId, topicId }: Place,
  edited: Message,
  { text, ...price }: { text: string; viewCost?: number; currency?: string },
): OutgoingMessage & { uuid: string } => {
  const { state, _content, modified, created, ...fields } = edited.toJSON() as StoredFields
  const message = text.trim()
  return {
    ...fields,
    ...price,
    roomId,
    // The message may have been moved to another topic since the user has begun the edit.
    topicId: SERVICE_TOPIC_IDS.includes(topicId) ? undefined : edited.topicId,
    mentions: getMentionsFromMessage({ value: message }),
    content: { ...edited.content, message },
  }
}

/**
 * Describes a message that is sent again, optionally with another content and price. It keeps its
 * place.
 */
export const describeResend = (
  message: Message,
  content: MessageContent = message.content ?? {},
  price: { viewCost?: number; currency?: string } = {},
): OutgoingMessage => {
  const { id, roomId, topicId, type, paymentRule } = message
  return {
    id,
    roomId,
    topicId,
    type,
    viewCost: price.viewCost ?? message.viewCost,
    currency: price.currency ?? message.currency,
    paymentRule,
    content,
    mentions: getMentionsFromMessage({ value: content.message ?? "" }),
  }
}

/**
 * The reference to the original message that replies and drafts store. Only that of a copy also names
 * the topic. So a reply that is moved to another topic doesn't become a forwarded message.
 */
const referTo = ({ id, uuid, roomId }: Referred) => ({ id, uuid: uuid ?? undefined, roomId })

type Referred = Pick<Message, "id" | "uuid" | "roomId" | "topicId">
type StoredFields = OutgoingMessage & { uuid: string; _content?: string }

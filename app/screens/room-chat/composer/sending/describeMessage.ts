import type { Message, MessageContent } from "@/data/protocol"
import { canNameTopic, type OutgoingMessage, type SendingOptions } from "@/data/services"
import { MessageType, PaymentRule, SERVICE_TOPIC_IDS } from "@/foundation"
import { getMentionsFromMessage } from "../field/shownText"
import type { ComposerAttachments } from "../types"

type Place = { roomId: string; topicId: string }

/** A message as it is written. One that has no attachments is sent as a plain text. */
export const describeText = (
  { roomId, topicId }: Place,
  {
    text,
    attachments,
    replied,
    paymentRule = PaymentRule.FREE,
    ...price
  }: {
    text: string
    attachments: ComposerAttachments
    /** A message of the same topic that this one answers. */
    replied?: Referred
    paymentRule?: PaymentRule
    viewCost?: number
    currency?: string
  },
): OutgoingMessage => {
  const message = text.trim()
  return {
    ...price,
    roomId,
    topicId,
    type: MessageType.ATTACHMENT,
    paymentRule,
    mentions: getMentionsFromMessage({ value: message }),
    content: {
      message,
      // They are uploaded side by side, and would come back in any order.
      attachments: attachments.map((attachment, order) => ({ ...attachment, order })),
      original: replied && { ...referTo(replied), topicId: replied.topicId ?? undefined },
    },
  }
}

export const describeVoice = (
  { roomId, topicId }: Place,
  { url, replied }: { url: string; replied?: Referred },
): OutgoingMessage => ({
  roomId,
  topicId,
  type: MessageType.VOICE,
  paymentRule: PaymentRule.FREE,
  content: { url, original: replied && referTo(replied) },
})

/** Stands before an answer that goes to another topic than the message it answers. */
export const describeQuotedCopy = (
  { roomId, topicId }: Place,
  replied: Referred & Pick<Message, "type" | "content">,
): OutgoingMessage => ({
  roomId,
  topicId,
  type: replied.type,
  paymentRule: PaymentRule.FREE,
  content: {
    ...replied.content,
    original: { ...referTo(replied), topicId: replied.topicId ?? undefined },
  },
})

/** An edited message as the service takes it. */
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
    topicId: SERVICE_TOPIC_IDS.includes(topicId) ? undefined : topicId,
    mentions: getMentionsFromMessage({ value: message }),
    content: { ...edited.content, message },
  }
}

/**
 * How a stored message that never reached the service is sent again: as it was written, unless
 * another content is given.
 */
export const describeResend = (
  message: Message,
  content: MessageContent = message.content ?? {},
): [OutgoingMessage, SendingOptions] => {
  const { id, roomId, topicId, type, viewCost, currency, paymentRule } = message
  return [
    {
      id,
      roomId,
      topicId,
      type,
      viewCost,
      currency,
      paymentRule,
      content,
      mentions: getMentionsFromMessage({ value: content.message ?? "" }),
    },
    { maybeCreateTopic: canNameTopic({ type, topicId, content }) },
  ]
}

/** What an answer or a draft says about the message it belongs to. */
export const referTo = ({ id, uuid, roomId }: Referred) => ({ id, uuid: uuid ?? undefined, roomId })

type Referred = Pick<Message, "id" | "uuid" | "roomId" | "topicId">
type StoredFields = OutgoingMessage & { uuid: string; _content?: string }

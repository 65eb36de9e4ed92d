/*
 * Condenses a message, its surroundings and a few looked-up values into one flat object of flags.
 * Flags that need the viewer's rights arrive ready in the context and are passed through; the
 * others are derived here from the message and its topic. It reads only its arguments and changes
 * none of them.
 */
import type { Message } from "@/data/protocol"
import { isPayPost, MessageState, MessageType, SERVICE_TOPIC_IDS } from "@/foundation"
import type { ListTopic } from "../types"
import type { MessageFlags } from "./actions"

/** What the menu of a message depends on, read from the message and all around it. */
export const flagsOf = (
  message: Message,
  { topic, viewerId, ...context }: ViewerContext,
  { originalMessage, hasPayment, hasRedEnvelope }: ReadValues,
): MessageFlags => {
  const { type, state, isComment } = message
  // In a service topic a message counts neither as forwarded nor as one that could be pinned,
  // whatever the other values say.
  const isServiceTopic = SERVICE_TOPIC_IDS.includes(topic.id)
  const isProduct = type === MessageType.SHOP_PRODUCT
  return {
    ...context,
    hasPayment,
    isProduct,
    isComment,
    isRedEnvelope: isProduct && hasRedEnvelope,
    isForward:
      !isServiceTopic &&
      originalMessage !== undefined &&
      originalMessage.topicId !== message.topicId,
    isMyMessage: message.creatorId === viewerId,
    isCommentDeactivated: !message.commentsEnabled,
    isLockTopic: Boolean(topic.isLocked),
    hasText: Boolean(message.content?.message),
    isVoiceMessage: type === MessageType.VOICE,
    isPaidMessage: isPayPost(message.paymentRule),
    isNotSentMessage: state === MessageState.SENDING || state === MessageState.FAILED,
    couldPinMessage: context.canManageMessage && !isServiceTopic && !isComment,
  }
}

/** The flags that the message itself doesn't tell. */
export type ViewerContext = Pick<
  MessageFlags,
  | "canManageMessage"
  | "canWriteMessage"
  | "isAssistant"
  | "isDirect"
  | "isPaidLike"
  | "isPinedMessage"
  | "isRoomOwnerMessage"
  | "isSupportGroup"
> & { topic: ListTopic; viewerId: string }

/**
 * Without an original message isForward is false, and hasRedEnvelope counts only if the message is
 * a product.
 */
type ReadValues = { originalMessage?: Message; hasPayment: boolean; hasRedEnvelope: boolean }

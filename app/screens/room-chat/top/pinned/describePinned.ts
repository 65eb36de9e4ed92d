/*
 * Turns a pinned message and its optional product into the fields of the preview. A message that
 * hasn't loaded or was removed returns early; otherwise text and attachments are chosen by
 * fallback, and `nameOf` steps in when there is no text.
 */
import { type ActionMessageDropdownProps, type AttachmentKind, kindOf } from "@/chat-views"
import type { Message, Product } from "@/data/protocol"
import { common, isPayPost, MessageState, MessageType } from "@/foundation"

type Preview = Pick<
  ActionMessageDropdownProps,
  "type" | "message" | "attachments" | "isBlurAttachment"
>

/** Describes a pinned message in one line. `product` is the product that the message offers. */
export const describePinned = (
  pinned: Pick<Message, "type" | "content" | "paymentRule" | "state"> | undefined,
  product?: Pick<Product, "name" | "attachments">,
): Preview => {
  if (!pinned) return { message: "" }
  // People may still be reading the comments on it.
  if (pinned.state === MessageState.REMOVED) return { message: common.deletedMessage() }
  const { type, content, paymentRule } = pinned
  // Only an empty list on a paid post counts as locked; a missing list does not. A locked post
  // shows its blurred picture or nothing, even if the product has attachments.
  const isLocked = content?.attachments?.length === 0 && isPayPost(paymentRule)
  const given = product?.attachments?.length ? product.attachments : content?.attachments
  const attachments = isLocked ? (content?.blurUrl ? [{ url: content.blurUrl }] : undefined) : given
  const text = content?.message ?? content?.preview ?? product?.name
  // A photo with the message "" has an empty `text`, so `||` moves on to the name for photos.
  return {
    type,
    message: text || nameOf(type, attachments?.[0]),
    attachments,
    isBlurAttachment: isLocked,
  }
}

const nameOf = (
  type: MessageType,
  attachment?: { url?: string | null; name?: string | null },
): string => {
  if (type === MessageType.VOICE) return common.voiceMessage()
  if (type !== MessageType.ATTACHMENT || !attachment) return ""
  const { url, name } = attachment
  return NAMES[kindOf({ url })](name ?? "")
}

const NAMES: Record<AttachmentKind, (fileName: string) => string> = {
  picture: () => common.photoMessage(),
  video: () => common.videoMessage(),
  file: (fileName) => fileName,
}

import type { Message, Product } from "@/data/protocol"
import { common, MessageType } from "@/foundation"

/** Describes a message for the bar above the composer. `product` is the product that it offers. */
export const describePreview = (
  message: Pick<Message, "type" | "content"> | undefined,
  product?: Pick<Product, "name" | "attachments">,
) => {
  if (!message) return undefined
  const { type, content } = message
  return {
    type,
    message: content?.message || product?.name || nameOf(type),
    attachments: content?.attachments ?? product?.attachments,
  }
}

const nameOf = (type: MessageType) => {
  if (type === MessageType.VOICE) return common.voiceMessage()
  return type === MessageType.ATTACHMENT ? common.mediaMessage() : undefined
}

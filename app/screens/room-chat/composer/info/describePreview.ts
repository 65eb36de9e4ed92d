import { nameMedia } from "@/chat-views"
import type { Message, Product, RedEnvelope } from "@/data/protocol"

/**
 * Describes a message for the bar above the composer. `offer` is the product or red envelope that it
 * contains.
 */
export const describePreview = (
  message: Pick<Message, "type" | "content"> | undefined,
  offer?: Pick<Product, "name" | "attachments"> | Pick<RedEnvelope, "name">,
) => {
  if (!message) return undefined
  const { type, content } = message
  return {
    type,
    message: content?.message || offer?.name || nameMedia(type),
    attachments:
      content?.attachments ?? (offer && "attachments" in offer ? offer.attachments : undefined),
  }
}

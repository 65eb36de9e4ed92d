import type { Message } from "@/data/protocol"
import { MessageType } from "@/foundation"

/**
 * Whether a message is a copy of its original, which is in another topic. Otherwise, it replies to the
 * original. A reply can be moved to another topic too, but doesn't contain the topic of its original.
 *
 * @param original only recognises products. The viewer may have no access to its room.
 */
export const isForwarded = (
  { originalId, topicId, type, content }: ForwardedMessage,
  original?: Pick<Message, "type">,
): boolean => {
  if (!originalId || (original?.type ?? type) === MessageType.SHOP_PRODUCT) return false
  const source = content?.original?.topicId
  // Some clients write ids as numbers.
  return source !== undefined && source !== null && String(source) !== topicId
}

type ForwardedMessage = Pick<Message, "originalId" | "topicId" | "type" | "content">

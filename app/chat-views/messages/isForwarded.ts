import type { Message } from "@/data/protocol"
import { MessageType } from "@/foundation"

/**
 * Whether a message is a copy of its original, which is in another topic. Otherwise, it replies to the
 * original. A reply can be moved to another topic too, but doesn't contain the topic of its original.
 */
export const isForwarded = (
  message: Pick<Message, "topicId" | "content">,
  original?: Pick<Message, "topicId" | "type">,
): boolean =>
  original !== undefined &&
  original.type !== MessageType.SHOP_PRODUCT &&
  original.topicId !== message.topicId &&
  Boolean(message.content?.original?.topicId)

import { common, lookUp, type MessageType } from "@/foundation"
import type { ShownBy } from "../messages/chooseRow"

/** Says what a message without a text consists of. Undefined if there is nothing to say. */
export const nameMedia = (type?: MessageType): string | undefined => lookUp(NAMES, type)?.()

const NAMES: Record<ShownBy<"userMessage">, (() => string) | undefined> = {
  VOICE: common.voiceMessage,
  ATTACHMENT: common.mediaMessage,
  TEXT: undefined,
  // These are called by the name of what they offer.
  SHOP_PRODUCT: undefined,
  PRODUCT_CHANGED: undefined,
  PAYABLE_CONTENT: undefined,
  INVITATION: undefined,
  TOPIC_NOTIFICATION: undefined,
}

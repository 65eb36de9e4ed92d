import type { Message } from "@/data/protocol"
import { isPayPost, MessageType } from "@/foundation"

type Selected = Pick<Message, "creatorId" | "paymentRule" | "type">

type Context = {
  viewerId?: string
  isCreatorOrAdmin: boolean
  isLockedTopic: boolean
  /** Somebody has paid for one of them. */
  hasPayment: boolean
}

/** What the viewer can do with the selected messages. Those that were not sent are not among them. */
export const getSelectionRights = (
  messages: readonly Selected[],
  { viewerId, isCreatorOrAdmin, isLockedTopic, hasPayment }: Context,
) => {
  const isOwn = messages.every(({ creatorId }) => creatorId === viewerId)
  const canChange = isCreatorOrAdmin || (isOwn && !isLockedTopic)
  return {
    // Of those that were not sent, there is nothing yet to move or to forward.
    canMove: messages.length > 0 && canChange && !hasPayment,
    canForward:
      messages.length > 0 &&
      !messages.some(
        ({ type, paymentRule }) => isPayPost(paymentRule) || type === MessageType.SHOP_PRODUCT,
      ),
    canDelete: canChange && !hasPayment,
  }
}

import {
  canDeleteMessage,
  canMoveMessage,
  type InTopic,
  type OfPaidMessage,
} from "@/data/permissions"
import { isPayPost, MessageType } from "@/foundation"

type Selection = InTopic & {
  /** The selected messages that have reached the service. */
  messages: readonly OfPaidMessage["message"][]
  /** At least one of the messages was paid for. */
  isPaidFor: boolean
}

/** What the viewer can do with all selected messages at once. */
export const getSelectionRights = ({ messages, ...chat }: Selection) => ({
  // An unsent message can't be moved or forwarded, but it can be deleted.
  canMove: messages.length > 0 && messages.every((message) => canMoveMessage({ ...chat, message })),
  canForward:
    messages.length > 0 &&
    !messages.some(
      ({ type, paymentRule }) => isPayPost(paymentRule) || type === MessageType.SHOP_PRODUCT,
    ),
  canDelete: messages.every((message) => canDeleteMessage({ ...chat, message })),
})

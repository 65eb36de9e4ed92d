import { isPayPost, UNSENT_STATES } from "@/foundation"
import type { VerticalListItemProps } from "../VerticalListItemProps"

/** Whether a swipe quotes the message. Paid posts can't be quoted. */
export const canQuote = ({
  message: { paymentRule },
  state,
  isMultiSelectEnabled,
  canWriteMessage,
}: QuoteValues): boolean =>
  canWriteMessage &&
  !isMultiSelectEnabled &&
  !isPayPost(paymentRule) &&
  !(state && UNSENT_STATES.includes(state))

type QuoteValues = Pick<
  VerticalListItemProps,
  "state" | "isMultiSelectEnabled" | "canWriteMessage"
> & {
  message: { paymentRule: string }
}

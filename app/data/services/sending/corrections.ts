import type { Message, MessageContent } from "@/data/protocol"
import { MessageState, PaymentRule } from "@/foundation"
import type { ReceivedMessage } from "../messages/types"

type Version = {
  content?: Pick<MessageContent, "message">
  paymentRule?: PaymentRule
  viewCost?: number | null
  currency?: string | null
}

/**
 * Compares what the viewer can correct while a message waits: its text and its price. The service may
 * change the rest, for example the addresses of files.
 */
export const isSameVersion = (one: Version, other: Version): boolean =>
  (one.content?.message ?? "") === (other.content?.message ?? "") &&
  (one.paymentRule !== PaymentRule.PAID ||
    (one.viewCost === other.viewCost && one.currency === other.currency))

/**
 * The service has received a message or an edit, but its answer was late or lost, and the viewer has
 * corrected the message in the meantime. The service keeps the earlier version. So the correction is
 * an edit, which is sent next, at the latest by `sendUntold`.
 */
export const keepCorrection = (
  { content, mentions, viewCost, currency }: Message,
  received: ReceivedMessage,
): ReceivedMessage & Pick<Message, "untold"> => ({
  ...received,
  content: { ...received.content, message: content?.message },
  mentions: mentions.flatMap((id) => id ?? []),
  viewCost: viewCost ?? received.viewCost,
  currency: (currency ?? received.currency) as ReceivedMessage["currency"],
  state: MessageState.PROCESSING,
  untold: "change",
})

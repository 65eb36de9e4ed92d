import type { RefObject } from "react"
import type { PaymentType } from "@/foundation"
import type { Banner } from "@/ui"

export type TopBarProps = {
  /**
   * The comments were opened from a notification, so there is no chat below them to go back to.
   */
  backToTopic?: boolean
  /** Uuids of the messages that have comments. */
  messagesUuidsWithComments: readonly string[]

  /** Shown as a banner over the messages. */
  tipMessage?: Banner
  /** How many messages are selected. */
  counterMultiSelect: number
  onHideMultiSelect: () => void

  /** Set once the viewer leaves, so that the screen doesn't bring the room back. */
  isLeavingRoom: RefObject<boolean>
  openPaymentDonate: (request: { type: typeof PaymentType.Donate }) => void
}

import type { ReactNode } from "react"
import type { GestureResponderEvent } from "react-native"
import type { MessageContent } from "@/data/protocol"
import type { MessageState } from "@/foundation"

/** The attachments of a message as a grid of tiles, which open when pressed. */
export const VerticalListItemAttachments = (_: VerticalListItemAttachmentsProps): ReactNode => null

export type VerticalListItemAttachmentsProps = {
  content?: MessageContent
  messageId?: string
  messageState?: MessageState | null
  /** What goes up or comes down can't be stopped. */
  disableRemove?: boolean
  onLongPressItem?: (press: GestureResponderEvent) => void
}

import type { ReactNode } from "react"
import type { GestureResponderEvent } from "react-native"
import type { AttachmentState, AttachmentType, MessageState } from "@/foundation"
import type { StyleOverride } from "@/ui"

/** A picture, video or file of a message as a tile, with its way from and to the service. */
export const VerticalListItemAttachment = (_: VerticalListItemAttachmentProps): ReactNode => null

/** What a tile reads of an attachment. Records and the attachments in a message's content fit. */
export type TileAttachment = {
  url?: string | null
  path?: string | null
  type?: AttachmentType | null
  name?: string | null
  size?: number | null
  state?: AttachmentState | null
  thumbnailUrl?: string | null
  signature?: string | null
}

export type VerticalListItemAttachmentProps = {
  attachment?: TileAttachment
  /** Both are noted in the record of a file that is fetched. */
  messageId?: string
  roomId?: string
  /** Absent outside a message. */
  messageState?: MessageState | null
  isFullWidth?: boolean
  /** The height follows from it. Without it, from the width of the window. */
  heightAttachment?: number
  borderRadius?: number
  /** It can't be pressed. */
  disabled?: boolean
  /** A press opens it as it is, without fetching the file first. */
  disableDownload?: boolean
  /** What goes up or comes down can't be stopped. */
  disableRemove?: boolean
  /** The tiles of a message share it: one of them is just being taken back. */
  lockRemove?: boolean
  setLockRemove?: (isLocked: boolean) => void
  /** Whether a mark offers to fetch the file anew; without it the tile decides. */
  isShowReloadAttachmentButton?: boolean
  blurred?: boolean
  onPressAttachment?: () => void
  onLongPressItem?: (press: GestureResponderEvent) => void
  containerStyle?: StyleOverride
  reloadIconStyle?: StyleOverride
  /** Drawn over the tile. */
  children?: ReactNode
}

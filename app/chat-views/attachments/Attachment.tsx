import type { ReactNode } from "react"
import type { AttachmentType } from "@/foundation"
import type { StyleOverride } from "@/ui"

/** One picture, video or file, in the room that the caller gives it. */
export const Attachment = (_: AttachmentProps): ReactNode => null

export type AttachmentProps = {
  /** Where everybody finds the file. Without it nothing is drawn. */
  uri?: string | null
  /** The file on this device: an encrypted copy, or the one picked for a message being sent. */
  path?: string | null
  /** Of the encrypted copy. */
  signature?: string | null
  /** `FILES` shows even a picture as a file. */
  type?: AttachmentType | null
  name?: string | null
  /** Leave the picture out; what stands in for it stays. */
  loading?: boolean
  style?: StyleOverride
  containerStyle?: StyleOverride
  /** A still of the video. */
  thumbnailUrl?: string | null
  /** The content is locked. */
  blurred?: boolean
  /** Show a loader, and the play sign of a video. */
  showPlaceholder?: boolean
  /** Drawn over everything else, such as a progress ring. */
  progressPlaceholder?: ReactNode
  /** Stands under the name of a file. */
  size?: string
  /** A file is shown as a bare icon. */
  isPreview?: boolean
  /** How many files the icon stands for. */
  fileCount?: number
  /** It can't be drawn. */
  onError?: () => void
}

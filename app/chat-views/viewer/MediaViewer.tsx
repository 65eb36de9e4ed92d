import type { ReactNode } from "react"

/** Photos and videos full screen, above everything else. */
export const MediaViewer = (_: MediaViewerProps): ReactNode => null

/** A photo or video as the viewer reads it. */
export type MediaFile = {
  url?: string | null
  /** The file on this device. */
  path?: string | null
  /** Of an encrypted copy. */
  signature?: string | null
  name?: string | null
  thumbnailUrl?: string | null
}

export type MediaViewerProps = {
  visible: boolean
  attachments: readonly MediaFile[]
  /** The one shown first. */
  pressedIndex?: number
  /** Gets the index of the one that was shown last. */
  onCloseViewer?: (index: number) => void
  hasSaveButton?: boolean
}

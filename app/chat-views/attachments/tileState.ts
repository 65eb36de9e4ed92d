import {
  AttachmentState,
  AttachmentType,
  isFile,
  isImage,
  isVideo,
  MessageState,
} from "@/foundation"
import type { TileAttachment } from "./VerticalListItemAttachment"

/** A picture that was sent as a file is a file. */
export type AttachmentKind = "picture" | "video" | "file"

type Sent = { url?: string | null; type?: string | null }

/**
 * Looks at the address on the server, because the local file can have another extension. If each
 * kind needs its own answer, read it from a `Record<AttachmentKind, …>`.
 */
export const kindOf = ({ url, type }: Sent): AttachmentKind => {
  if (type === AttachmentType.FILES || isFile(url)) return "file"
  return isVideo(url) ? "video" : "picture"
}

/** Media are shown in the viewer, and two of them share a row. Other programs open the rest. */
export const isMedia = (attachment: Sent): boolean => IS_MEDIA[kindOf(attachment)]

const IS_MEDIA: Record<AttachmentKind, boolean> = { picture: true, video: true, file: false }

type Situation = {
  messageState?: MessageState | null
  /** The progress of the upload or download in percent. */
  progress?: number
  disableDownload?: boolean
}

/** Decides what a tile shows and allows. */
export const tileState = (
  { url, path, type, state }: TileAttachment,
  { messageState, progress = 0, disableDownload = false }: Situation,
) => {
  const isSending = messageState === MessageState.SENDING
  const kind = kindOf({ url, type })
  return {
    kind,
    isSending,
    isInProgress: isSending || (progress > 0 && progress < 100),
    /** Otherwise, a press downloads the file first. */
    isReady: disableDownload || Boolean(path) || kind === "picture",
    canOpen: !isSending && messageState !== MessageState.FAILED,
    /** Pictures are downloaded as soon as they are shown. */
    isToFetch: !isSending && !path && state === AttachmentState.UPLOADED && isImage(url),
  }
}

/** Two pictures share a row. A single picture gets the whole row, and so does a file. */
export const findFullWidths = (attachments: readonly TileAttachment[]): boolean[] => {
  let isSecond = false
  return attachments.map((attachment, index) => {
    const next = attachments[index + 1]
    const isAlone = !isMedia(attachment) || (!isSecond && (!next || !isMedia(next)))
    isSecond = !isSecond && !isAlone
    return isAlone
  })
}

import {
  AttachmentState,
  AttachmentType,
  isFile,
  isImage,
  isVideo,
  MessageState,
} from "@/foundation"
import type { TileAttachment } from "./VerticalListItemAttachment"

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
  const isShownAsFile = isFileAttachment({ url, type })
  return {
    isSending,
    isShownAsFile,
    isInProgress: isSending || (progress > 0 && progress < 100),
    /** Otherwise, a press downloads the file first. */
    isReady: disableDownload || Boolean(path) || (!isShownAsFile && !isVideo(url)),
    canOpen: !isSending && messageState !== MessageState.FAILED,
    /** Pictures are downloaded as soon as they are shown. */
    isToFetch: !isSending && !path && state === AttachmentState.UPLOADED && isImage(url),
  }
}

/** Files are opened outside of the viewer for photos and videos. */
export const isFileAttachment = ({ url, type }: Pick<TileAttachment, "url" | "type">): boolean =>
  type === AttachmentType.FILES || isFile(url)

/** Two pictures share a row. A single picture gets the whole row, and so does a file. */
export const findFullWidths = (attachments: readonly TileAttachment[]): boolean[] => {
  let isSecond = false
  return attachments.map((attachment, index) => {
    const isFile = isFileAttachment(attachment)
    const next = attachments[index + 1]
    const isAlone = !isSecond && (!next || isFileAttachment(next))
    isSecond = !isFile && !isSecond && !isAlone
    return isFile || isAlone
  })
}

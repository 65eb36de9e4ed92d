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
  /** Of what goes up or comes down, in percent. */
  progress?: number
  disableDownload?: boolean
}

/** What a tile shows and allows. */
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
    /** Otherwise a press fetches the file first. */
    isReady: disableDownload || Boolean(path) || (!isShownAsFile && !isVideo(url)),
    canOpen: !isSending && messageState !== MessageState.FAILED,
    /** Pictures are fetched as soon as they are shown. */
    isToFetch: !isSending && !path && state === AttachmentState.UPLOADED && isImage(url),
  }
}

/** Opened outside the viewer of photos and videos. */
export const isFileAttachment = ({ url, type }: Pick<TileAttachment, "url" | "type">): boolean =>
  type === AttachmentType.FILES || isFile(url)

/** Two pictures share a line; one that would stand alone takes the whole of it, as files do. */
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

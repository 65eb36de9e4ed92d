import { useEffect, useRef, useState } from "react"
import { useApi } from "@/data/hooks"
import { AttachmentState, common, errorAlert, isImage, MessageState, noop } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { useRetry } from "@/platform/network"
import { useIsMounted, useLatest } from "@/ui/hooks"
import { tileState } from "./tileState"
import type { TileAttachment, VerticalListItemAttachmentProps } from "./VerticalListItemAttachment"

type Place = Pick<VerticalListItemAttachmentProps, "messageId" | "roomId" | "messageState">

/** The upload or download of an attachment while its tile is shown. */
export const useTransfer = (
  attachment: TileAttachment,
  { messageId, roomId, messageState }: Place,
) => {
  const [progress, setProgress] = useState(0)
  const [isCancelRefused, setIsCancelRefused] = useState(false)
  const stop = useRef<() => void>(noop)
  const isMounted = useIsMounted()
  const reloads = useRef(0)
  const downloadAttachment = useApi("downloadAttachment")
  const connectToUploading = useApi("connectToUploading")
  const cancelUpload = useApi("cancelUpload")
  const deleteAttachmentFromCache = useApi("deleteAttachmentFromCache")

  const { path, state } = attachment
  const url = attachment.url ?? ""
  /** A newly picked file is identified by its local path. */
  const source = path || url
  const { isSending, isToFetch } = tileState(attachment, { messageState })

  /** Pass `open` if the user has pressed the tile and is waiting for the file. */
  const download = async (open?: () => void) => {
    const transfer = await downloadAttachment({
      file: { ...attachment, url },
      isCache: true,
      isRewrite: true,
      roomId,
      messageId,
      onProgress: setProgress,
      // The user may have left the screen.
      onSuccess: () => isMounted() && open?.(),
      onError: () => isMounted() && open && errorAlert({ body: common.errorOpenFile() }),
    }).catch(reporting("download an attachment"))
    if (transfer) stop.current = transfer.cancelToken
  }
  const latest = useLatest({ download, isToFetch, source })

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change can require a download
  useEffect(() => {
    if (isSending) {
      connectToUploading(latest.current.source, (percent) => {
        setProgress(percent)
        // The upload has started, so it can be cancelled now.
        setIsCancelRefused(false)
      })
    }
    if (latest.current.isToFetch) latest.current.download()
  }, [roomId, messageId, url, path, state, isSending])

  const isMissing = !path && state === AttachmentState.FAILED && isImage(url)
  useRetry(isMissing, download)

  return {
    progress,
    isCancelRefused,
    download,
    cancel: () => {
      if (!isSending) stop.current()
      else if (!cancelUpload({ url, messageId, path: source })) setIsCancelRefused(true)
    },
    /** Deletes the local copy. A picture is then downloaded again. */
    reload: () => {
      deleteAttachmentFromCache(url).catch(reporting("delete the copy of an attachment"))
    },
    /** The local copy may be damaged, so download the file again. */
    repair: () => {
      const isAtService = state === AttachmentState.FAILED || state === AttachmentState.UPLOADED
      if (messageState === MessageState.FAILED || !isAtService || reloads.current >= 3) return
      reloads.current += 1
      download()
    },
  }
}

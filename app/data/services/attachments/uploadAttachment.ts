import type { Attachment, MessageAttachment, RecordValues } from "@/data/protocol"
import { AttachmentState, AttachmentType, CompressionLevel } from "@/foundation"
import { getServiceTime, isUnanswered } from "@/platform/http"
import type { Api } from "../Api"
import { nameUpload } from "../files/nameUpload"
import { uploadStill } from "../files/uploadStill"
import { sourceOf } from "./localFiles"

type Place = { messageId: string; roomId: string; topicId: string }

/**
 * Uploads one file of a message and updates its record. Never rejects: the state of the returned
 * attachment says whether the file was uploaded, has failed, was removed, or still has to be
 * uploaded.
 */
export const uploadAttachment = async (
  api: Api,
  given: MessageAttachment,
  place: Place,
  /** How much photos and videos are compressed. Documents are uploaded unchanged. */
  mediaLevel: CompressionLevel,
): Promise<MessageAttachment> => {
  const { db, uploads, progress } = api
  const { url = "", mime, type, order, name, size = 0 } = given
  const compressionLevel = type === AttachmentType.FILES ? CompressionLevel.RAW : mediaLevel
  const path = sourceOf(given)
  const created = getServiceTime().toISOString()
  let attachment = { url, mime, type, order, name, size, path, created, ...place }
  const store = (values: RecordValues<Attachment>) =>
    db.safeSave("Attachment", { url: attachment.url, ...values })

  const cancellation = new AbortController()
  const { signal } = cancellation
  uploads.set(path, () => cancellation.abort())
  try {
    const uploadName = await nameUpload({ path, name, compressionLevel })
    const slot = await api.getFileUrl({ file: { name: uploadName } })
    signal.throwIfAborted()
    attachment = { ...attachment, ...slot, name: uploadName }
    store({ ...attachment, state: AttachmentState.DRAFT })
    const { cancelToken, result } = await api.uploadFileByUrl({
      ...slot,
      path,
      name: uploadName,
      compressionLevel,
      isThumbnail: true,
      onBegin: (copy) => store({ path: copy }),
      onChangeCompressingState: () => api.updateAttachmentSize({ url: slot.url }),
      onProgress: (percent) => progress.get(path)?.(percent),
    })
    signal.addEventListener("abort", cancelToken)
    const { stillPath, ...copy } = await result
    const thumbnailUrl = await uploadStill(api, stillPath, { name: uploadName, compressionLevel })
    signal.throwIfAborted()
    store({ ...copy, thumbnailUrl, state: AttachmentState.UPLOADED })
    const sentSize = db.getById("Attachment", slot.url)?.size ?? size
    return { ...attachment, thumbnailUrl, size: sentSize, state: AttachmentState.UPLOADED }
  } catch (failure) {
    if (!signal.aborted) {
      store({ ...attachment, state: AttachmentState.FAILED })
      // Without an answer from the service, the message waits and the upload is tried again.
      const state = isUnanswered(failure) ? AttachmentState.DRAFT : AttachmentState.FAILED
      return { ...attachment, state }
    }
    await api.deleteFile(db.getById("Attachment", attachment.url)?.path)
    await api.deleteFile(path)
    db.delete("Attachment", attachment.url)
    return { ...attachment, state: AttachmentState.REMOVED }
  } finally {
    uploads.delete(path)
    progress.delete(path)
  }
}

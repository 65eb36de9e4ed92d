import {
  type Attachment,
  type Message,
  type MessageAttachment,
  Query,
  type RecordValues,
} from "@/data/protocol"
import { AttachmentState, CompressionLevel, MessageState, MessageType } from "@/foundation"
import { ignoreUnreachable, reporting } from "@/platform/analytics"
import type { Results } from "@/platform/database"
import { readFileSize } from "@/platform/files"
import { isCanceled } from "@/platform/http"
import { saveToDevice } from "@/platform/media"
import type { Api } from "../Api"
import type { CachedFile } from "../files/mediaCache"
import type { Transfer } from "../files/transfers"
import type { ReaderPair } from "../ReaderPair"
import { deleteEarlierTry } from "./localFiles"
import { uploadAttachment } from "./uploadAttachment"

/** Identifies an attachment of a message. `path` is the path of its file on this device. */
type AttachmentPlace = { url?: string; messageId?: string; path?: string }

/** A file of a message or product, or one that the user has just picked. */
export type AttachedFile = {
  url?: string
  name?: string | null
  path?: string | null
  signature?: string | null
}

export type AttachmentDownload = {
  file?: AttachedFile
  /** Update the attachment's record with the result of the download. */
  isCache?: boolean
  /** Download the file even if there is a local copy. */
  isRewrite?: boolean
  roomId?: string
  messageId?: string
  onProgress?: (percent: number) => void
  onSuccess?: (path: string) => void
  /** Called when the last attempt has failed, but not if the download was cancelled. */
  onError?: () => void
}

type UploadedAttachments = {
  /** The attachments with their new states, in the order in which the uploads ended. */
  newAttachments: MessageAttachment[]
  isHandledWithError: boolean
  /** A local file for making the preview of a paid post. `url` is its path. */
  blurAttachment?: MessageAttachment
}

/** The attachments of messages: reading, uploading, downloading and deleting them. */
export class AttachmentsMethods {
  getAttachment(this: Api, { url }: { url?: string | null }): ReaderPair<Attachment> {
    return url ? [this.db.getById("Attachment", url)] : []
  }

  getAttachments(
    this: Api,
    { urls }: { urls?: readonly string[] },
  ): ReaderPair<Results<Attachment>> {
    if (!urls?.length) return []
    return [this.db.getCollection("Attachment").filtered(Query.OR("url", urls))]
  }

  /** No screen uses this. */
  updateAttachment(
    this: Api,
    { url, messageId, ...changes }: RecordValues<Attachment> & { url: string; messageId: string },
  ): void {
    if (!url || !messageId) {
      throw new Error("Api::updateAttachment – url and messageId is required")
    }
    const message = this.db.getById("Message", messageId)
    if (!message) throw new Error("Api::updateAttachment – message not found")
    const listed = message.content?.attachments ?? []
    const attachments = listed.map((attachment) =>
      attachment.url === url ? ({ ...attachment, ...changes } as MessageAttachment) : attachment,
    )
    this.db.safeSave("Attachment", { url, messageId, ...changes })
    this.updateMessageAttachments({ message, attachments })
  }

  /** A message without attachments becomes a text message. */
  updateMessageAttachments(
    this: Api,
    { message, attachments }: { message: Message; attachments?: readonly MessageAttachment[] },
  ): void {
    const { id, type, content } = message
    this.db.safeSave("Message", {
      id,
      type: attachments?.length === 0 ? MessageType.TEXT : type,
      content: { ...content, attachments: attachments?.length ? [...attachments] : undefined },
    })
  }

  /** Removes an attachment from a message that was not sent yet. */
  deleteAttachment(this: Api, { url, messageId, path }: AttachmentPlace): void {
    if (!url || !messageId || !path) {
      throw new Error("Api::deleteAttachment – url and messageId and path are required")
    }
    const { db } = this
    const message = db.getById("Message", messageId)
    if (!message) return
    const { content, state } = message
    const attachments = (content?.attachments ?? []).filter(
      (attachment) => attachment.url !== url && attachment.path !== path,
    )
    if (attachments.length || content?.message) {
      this.updateMessageAttachments({ message, attachments })
      db.deleteByIds("Attachment", [url, path])
    } else if (state === MessageState.FAILED || state === MessageState.SENDING) {
      db.safeSave("Message", { id: messageId, state: MessageState.REMOVED, untold: "deletion" })
    }
  }

  async deleteAttachmentFromCache(this: Api, url: string, markUploaded = true): Promise<void> {
    if (!url) throw new Error("Api::deleteAttachmentFromCache – url is required")
    const { db } = this
    await this.deleteFile(db.getById("Attachment", url)?.path)
    const state = markUploaded ? { state: AttachmentState.UPLOADED } : {}
    db.safeSave("Attachment", { url, path: null, signature: null, ...state })
  }

  /** Returns false if the file is not being uploaded. */
  cancelUpload(this: Api, { url, messageId, path }: AttachmentPlace): boolean {
    const cancel = this.uploads.get(path ?? "")
    if (!cancel) return false
    cancel()
    this.uploads.delete(path ?? "")
    this.deleteAttachment({ url, messageId, path })
    return true
  }

  /**
   * Reports the progress of a running upload. Only the last callback is called, because a screen
   * may have been closed and opened again meanwhile.
   */
  connectToUploading(this: Api, path: string, onProgress: (percent: number) => void): void {
    this.progress.set(path, onProgress)
  }

  /**
   * Whether one of the local files is being uploaded. Pass the id of a message to include the time
   * in which it waits for the network, and the steps before and after the uploads.
   */
  isAnyUploading(this: Api, pathsOrIds: readonly (string | null | undefined)[]): boolean {
    return pathsOrIds.some((key) => key && (this.uploads.has(key) || this.sending.has(key)))
  }

  /** Resolves once every attachment was uploaded, has failed or was cancelled. Never rejects. */
  async uploadDraftOrFailedAttachments(
    this: Api,
    attachments: readonly MessageAttachment[],
    { topicId, content }: Pick<RecordValues<Message>, "topicId" | "content">,
    messageId: string,
    roomId: string,
    isPaidPost: boolean,
  ): Promise<UploadedAttachments> {
    const message = { id: messageId, roomId, attachments: content?.attachments }
    deleteEarlierTry(this, message, attachments)
    const level = isPaidPost ? CompressionLevel.MEDIUM : CompressionLevel.HIGH
    const place = { messageId, roomId, topicId: topicId ?? "" }
    const newAttachments: MessageAttachment[] = []
    await Promise.all(
      attachments.map(async (attachment) => {
        newAttachments.push(await uploadAttachment(this, attachment, place, level))
      }),
    )
    const first = newAttachments.find(({ state }) => state === AttachmentState.UPLOADED)
    return {
      newAttachments,
      isHandledWithError: newAttachments.some(({ state }) => state === AttachmentState.FAILED),
      blurAttachment: first && !content?.blurUrl ? { ...first, url: first.path } : undefined,
    }
  }

  /** Resolves as soon as the download has started. */
  async downloadAttachment(
    this: Api,
    download: AttachmentDownload,
  ): Promise<Transfer<CachedFile> | undefined> {
    const { file, isCache, isRewrite, roomId, messageId, onProgress } = download
    if (!file) return undefined
    const { db } = this
    const store = (values: RecordValues<Attachment>) =>
      db.safeSave("Attachment", { url: file.url, ...values })
    const place = { ...(roomId && { roomId }), ...(messageId && { messageId }) }
    return this.downloadFile({
      file,
      isRewrite,
      onProgress,
      onSuccess: ({ path, signature }) => {
        if (isCache) store({ path, signature, state: AttachmentState.UPLOADED, ...place })
        download.onSuccess?.(path)
      },
      onError: (_, attempt) => {
        store({ path: null, signature: null })
        const isCancelled = attempt === undefined
        if (!isCancelled && attempt < LAST_TRY && db.connected) {
          this.downloadAttachment(download).catch(reporting("download a file again"))
          return
        }
        if (isCache) store({ state: AttachmentState.FAILED, ...place })
        if (!isCancelled) download.onError?.()
      },
    })
  }

  async updateAttachmentSize(this: Api, { url }: { url?: string | null }): Promise<void> {
    const { db } = this
    const path = url && db.getById("Attachment", url)?.path
    const size = path && (await readFileSize(path).catch(reporting("read the size of a file")))
    if (size) db.safeSave("Attachment", { url, size })
  }

  /**
   * Returns the path of a decrypted copy, or nothing if there is no copy or it was modified. If the
   * path differs from the path of the file, it is a temporary file that the caller has to delete.
   */
  async getDecryptedPath(this: Api, { file }: { file: AttachedFile }): Promise<string | undefined> {
    try {
      const { path, signature } = file.path ? file : await fetchCopy(this, file)
      if (!path || !signature) return path ?? undefined
      const { filePath, isVerified } = await this.decryptFile(path, { signature })
      if (isVerified) return filePath
      // Delete the modified copy, so that the file is downloaded again.
      await this.deleteFile(path)
      if (file.url) await this.deleteAttachmentFromCache(file.url)
    } catch (error) {
      ignoreUnreachable("read an attachment")(error)
    }
    return undefined
  }

  /** Saves the file to the device's photos or downloads. */
  async saveToGallery(this: Api, { file }: { file: AttachedFile }): Promise<void> {
    const path = await this.getDecryptedPath({ file })
    if (!path) throw new Error("Api::saveToGallery - path is required")
    try {
      await saveToDevice(path, file.name || (file.url ?? path).split("/").at(-1)!)
    } finally {
      if (path !== file.path) await this.deleteFile(path)
    }
  }
}

/** The number of the last attempt, starting from 0. */
const LAST_TRY = 2

const fetchCopy = async (api: Api, file: AttachedFile): Promise<CachedFile> => {
  for (let attempt = 0; ; attempt += 1) {
    const { result } = await api.downloadFile({ file })
    try {
      return await result
    } catch (error) {
      if (attempt === LAST_TRY || isCanceled(error)) throw error
    }
  }
}

import type { Attachment, Message, MessageAttachment, RecordValues } from "@/data/protocol"
import type { Results } from "@/platform/database"
import type { Api } from "../Api"
import type { Transfer } from "../files/transfers"
import type { ReaderPair } from "../ReaderPair"

/** Which attachment of which message; `path` is that of its file on this device. */
export type AttachmentPlace = { url?: string; messageId?: string; path?: string }

/** A file as screens have it: of a message, of a product or just picked. */
export type AttachedFile = {
  url?: string
  name?: string | null
  path?: string | null
  signature?: string | null
}

export type AttachmentDownload = {
  file?: AttachedFile
  /** Note in the attachment's record what becomes of the download. */
  isCache?: boolean
  /** Fetch it although it is here. */
  isRewrite?: boolean
  roomId?: string
  messageId?: string
  onProgress?: (percent: number) => void
  onSuccess?: (path: string) => void
  /** Called for each failure, also when another try follows. */
  onError?: (error: Error, attempt?: number) => void
}

export type UploadedAttachments = {
  /** In the order in which they were finished, with their states. */
  newAttachments: MessageAttachment[]
  isHandledWithError: boolean
  /** Its `url` is a file on this device, from which the preview of a paid post is made. */
  blurAttachment?: MessageAttachment
}

/** The files of messages. */
export class AttachmentsMethods {
  getAttachment(this: Api, _: { url?: string | null }): ReaderPair<Attachment> {
    throw new Error("not built")
  }

  /** Those of the topic, else of the room, else those with the addresses; oldest first. */
  getAttachments(
    this: Api,
    _: { urls?: readonly string[]; topicId?: string | null; roomId?: string | null },
  ): ReaderPair<Results<Attachment>> {
    throw new Error("not built")
  }

  updateAttachment(
    this: Api,
    _: RecordValues<Attachment> & { url: string; messageId: string },
  ): void {
    throw new Error("not built")
  }

  updateMessageAttachments(
    this: Api,
    _: { message: Message; attachments?: readonly MessageAttachment[] },
  ): void {
    throw new Error("not built")
  }

  deleteAttachment(this: Api, _: AttachmentPlace): void {
    throw new Error("not built")
  }

  deleteAttachmentFromCache(this: Api, _url: string, _markUploaded = true): Promise<void> {
    throw new Error("not built")
  }

  /** False when no upload of that file runs. */
  cancelUpload(this: Api, _: AttachmentPlace): boolean {
    throw new Error("not built")
  }

  connectToUploading(this: Api, _path: string, _onProgress: (percent: number) => void): void {
    throw new Error("not built")
  }

  isAnyUploading(this: Api, _paths: readonly (string | null | undefined)[]): boolean {
    throw new Error("not built")
  }

  /** Ends once each of them is uploaded, failed or cancelled. Never fails. */
  uploadDraftOrFailedAttachments(
    this: Api,
    _attachments: readonly MessageAttachment[],
    _message: Pick<RecordValues<Message>, "topicId" | "content">,
    _messageId: string,
    _roomId: string,
    _isPaidPost: boolean,
  ): Promise<UploadedAttachments> {
    throw new Error("not built")
  }

  /** Ends as soon as the download has started. */
  downloadAttachment(this: Api, _: AttachmentDownload): Promise<Transfer | undefined> {
    throw new Error("not built")
  }

  updateAttachmentSize(this: Api, _: { url?: string }): Promise<void> {
    throw new Error("not built")
  }

  /** Of a readable copy; nothing when there is none, or when it is not what was stored. */
  getDecryptedPath(this: Api, _: { file: AttachedFile }): Promise<string | undefined> {
    throw new Error("not built")
  }

  /** Into the device's photos or downloads. */
  saveToGallery(this: Api, _: { file: AttachedFile }): Promise<void> {
    throw new Error("not built")
  }
}

/*
 * Turns items shared from another application into one outgoing message. The texts are joined into
 * one string, while `describeFile` looks up each media item and reads its details. One file that
 * is found is enough for an attachment message that carries the text along; otherwise the result
 * is a text message, or none if there is no text either.
 */
import type { MessageAttachment } from "@/data/protocol"
import { AttachmentState, AttachmentType, isFile, MessageType } from "@/foundation"
import { reporting } from "@/platform/analytics"
import { readFile } from "@/platform/files"
import { findSharedFile, type SharedItem } from "@/platform/sharedFiles"
import type { Forwarded } from "./deliver"

/**
 * Makes one message of all items. `isComplete` is false if a file is missing: it couldn't be stored, or
 * the link is not from another application.
 */
export const readShared = async (
  items: readonly SharedItem[],
): Promise<{ message?: Forwarded; isComplete: boolean }> => {
  const files = items.filter(({ type }) => type === "media")
  const texts = items.filter(({ type }) => type !== "media").map(({ value }) => value)
  // The set drops repeated texts but keeps their order: "a", "b", "a" becomes "a, b".
  const message = [...new Set(texts)].join(", ")
  const attachments = (await Promise.all(files.map(describeFile))).filter(
    (file) => file !== undefined,
  )
  const isComplete = attachments.length === files.length
  if (attachments.length) {
    return {
      message: { type: MessageType.ATTACHMENT, content: { message, attachments } },
      isComplete,
    }
  }
  return {
    message: message ? { type: MessageType.TEXT, content: { message } } : undefined,
    isComplete,
  }
}

/**
 * `order` is the index among the media items, counted before missing files are dropped: if the
 * second of three is missing, the others keep 0 and 2.
 */
const describeFile = async (
  { value }: SharedItem,
  order: number,
): Promise<MessageAttachment | undefined> => {
  const found = await findSharedFile(value).catch(reporting("find a shared file"))
  if (!found) return undefined
  const { path, name } = found
  const { type: mime, size } = await readFile(path)
  const type = isFile(path) ? AttachmentType.FILES : AttachmentType.MEDIA
  return { url: path, path, name, size, mime, type, order, state: AttachmentState.DRAFT }
}

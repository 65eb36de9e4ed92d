import { number, string } from "yup"
import { UPLOADED_STATES } from "@/foundation"
import { isLocalFile } from "@/platform/files"
import type { MessageAttachment } from "../database/records/MessageContent"
import { record } from "./caster"
import { ChosenNameJSONSchema, DateISO8601JSONSchema, MaybeLinkJSONSchema } from "./shared"

/** An attachment in the content of a message. */
export const MessageAttachmentJSONSchema = record({
  created: DateISO8601JSONSchema,
  caption: string(),
  url: MaybeLinkJSONSchema,
  path: string(),
  thumbnailUrl: MaybeLinkJSONSchema.nullable(),
  messageId: string(),
  roomId: string(),
  state: string(),
  contentType: string(),
  preSignedUrl: MaybeLinkJSONSchema,
  size: number(),
  order: number(),
  type: string(),
  name: ChosenNameJSONSchema,
  mime: string(),
})

/** Sets the room of the attachments to that of their message. */
export const placeAttachments = (
  content: unknown,
  _given: unknown,
  _schema: unknown,
  { parent: message }: { parent?: { roomId?: string } },
) => changeAttachments(content, (attachment) => ({ ...attachment, roomId: message?.roomId }))

/**
 * Removes local fields. A received message must not choose which file on this device is opened,
 * deleted or uploaded, and a sent message must not contain the address for uploading. Messages
 * written on this device are cast with `isLocal` in the context and keep these fields.
 */
export const forgetLocal = (
  content: unknown,
  _given: unknown,
  _schema: unknown,
  { context }: { context?: { isLocal?: boolean } },
) =>
  context?.isLocal
    ? content
    : changeAttachments(
        withoutLocalRecording(content),
        ({ path: _, signature: __, preSignedUrl: ___, state, ...attachment }) =>
          isLocalFile(String(attachment.url))
            ? undefined
            : { ...attachment, ...(state && UPLOADED_STATES.includes(state) && { state }) },
      )

const withoutLocalRecording = (content: unknown) => {
  const { url } = (content ?? {}) as { url?: unknown }
  return typeof url === "string" && isLocalFile(url)
    ? { ...(content as object), url: undefined }
    : content
}

type Attachment = MessageAttachment & { signature?: string }

/** Attachments for which `change` returns nothing are removed. */
const changeAttachments = (
  content: unknown,
  change: (attachment: Attachment) => Attachment | undefined,
) => {
  const { attachments } = (content ?? {}) as { attachments?: Attachment[] }
  return Array.isArray(attachments)
    ? {
        ...(content as object),
        attachments: attachments.filter(Boolean).map(change).filter(Boolean),
      }
    : content
}

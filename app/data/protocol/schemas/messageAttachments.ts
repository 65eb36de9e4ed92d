import { number, string } from "yup"
import { AttachmentState } from "@/foundation"
import { isLocalFile } from "@/platform/files"
import type { MessageAttachment } from "../database/records/MessageContent"
import { record } from "./caster"
import { DateISO8601JSONSchema, MaybeLinkJSONSchema } from "./shared"

const DIRECTION_MARKS = /\p{Bidi_Control}/gu

/** A file that stands in a message. */
export const MessageAttachmentJSONSchema = record({
  created: DateISO8601JSONSchema.required(),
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
  /** Marks of direction could make "gnp.html" look like "lmth.png". */
  name: string().transform((name) => name?.replace(DIRECTION_MARKS, "")),
  mime: string(),
})

/** Attachments are in the room of their message, whatever they say. */
export const placeAttachments = (
  content: unknown,
  _given: unknown,
  _schema: unknown,
  { parent: message }: { parent?: { roomId?: string } },
) => changeAttachments(content, (attachment) => ({ ...attachment, roomId: message?.roomId }))

/**
 * A received message must not say which file of this device is opened, deleted, or uploaded when it
 * is forwarded, and a sent one must not tell others where to upload. Those stored by their author are
 * cast with `isLocal` in the context and keep all of it.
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
        content,
        ({ path: _, signature: __, preSignedUrl: ___, state, ...attachment }) =>
          isLocalFile(String(attachment.url))
            ? undefined
            : { ...attachment, ...(state && AT_SERVICE.includes(state) && { state }) },
      )

const AT_SERVICE: readonly AttachmentState[] = [AttachmentState.NEW, AttachmentState.UPLOADED]

type Attachment = MessageAttachment & { signature?: string }

/** Those for which nothing is given are left out. */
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

import type { Attachment } from "@/data/protocol"
import { AttachmentState, AttachmentType, isFile } from "@/foundation"

type Values = Pick<Attachment, "url" | "type" | "state">

/** Divides the uploaded attachments into photos and videos, and files. Keeps their order. */
export const listShared = <OneAttachment extends Values>(
  attachments: readonly OneAttachment[],
): { media: OneAttachment[]; files: OneAttachment[] } => {
  const uploaded = attachments.filter(({ state }) => state === AttachmentState.UPLOADED)
  const isDocument = ({ type, url }: Values) => type === AttachmentType.FILES || isFile(url)
  return {
    media: uploaded.filter((one) => one.type === AttachmentType.MEDIA && !isDocument(one)),
    files: uploaded.filter(isDocument),
  }
}

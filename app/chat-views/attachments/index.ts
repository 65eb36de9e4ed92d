export { Attachment, type AttachmentProps } from "./Attachment"
export { isFileAttachment } from "./tileState"
export { useCopies } from "./useCopies"
export {
  type TileAttachment,
  VerticalListItemAttachment,
  type VerticalListItemAttachmentProps,
} from "./VerticalListItemAttachment"
export {
  VerticalListItemAttachments,
  type VerticalListItemAttachmentsProps,
} from "./VerticalListItemAttachments"

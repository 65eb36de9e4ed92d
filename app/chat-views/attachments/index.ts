export { Attachment, type AttachmentProps } from "./Attachment"
export { type AttachmentKind, isMedia, kindOf } from "./tileState"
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

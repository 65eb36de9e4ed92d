export { ActionMessageDropdown, type ActionMessageDropdownProps } from "./ActionMessageDropdown"
export { AttachmentPreview, type PreviewedAttachment } from "./AttachmentPreview"
export { nameMedia } from "./nameMedia"

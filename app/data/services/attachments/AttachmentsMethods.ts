export class AttachmentsMethods {}

import { AttachmentState, AttachmentType } from "@/foundation"
import { date, integer, recordClass, text } from "@/platform/database"

/**
 * The copy of a message's file on this device, and the state of its upload or download. Files that
 * were neither sent nor downloaded here have no record. What other users see is in the content of the
 * message.
 */
export class Attachment extends recordClass("Attachment", "url", {
  /** The public address. It is known before the upload starts. */
  url: text(),
  thumbnailUrl: text({ optional: true }),
  /** This and the next fields: the message with which the file was sent or downloaded. */
  roomId: text({ indexed: true, default: "" }),
  topicId: text({ optional: true, indexed: true }),
  created: date({ optional: true }),
  messageId: text({ optional: true }),
  /** In bytes. */
  size: integer({ optional: true }),
  name: text({ optional: true }),
  /**
   * The path of the file to upload, or of the encrypted copy on this device. Absent without a copy.
   */
  path: text({ optional: true }),
  contentType: text({ optional: true }),
  /** The address for the upload. Only set if the file was sent from this device. */
  preSignedUrl: text({ optional: true }),
  state: text<AttachmentState>({ default: AttachmentState.NEW, indexed: true }),
  type: text<AttachmentType>({ default: AttachmentType.MEDIA, indexed: true }),
  /** The position within the message. */
  order: integer({ optional: true, default: 0, indexed: true }),
  /** Used to check that the encrypted copy was not modified. Set together with its path. */
  signature: text({ optional: true }),
}) {}

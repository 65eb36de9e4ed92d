/*
 * Brings the attachments of older databases into their current form. Each step reads the stored
 * data from `old` and changes the records in `current`. The first two steps build missing records
 * from the content of messages, while the last two correct records that `old` already contains.
 * Records that were created earlier in the same upgrade are therefore not touched by the last two.
 */
import { AttachmentState, AttachmentType, isFile, MessageType, safeJSONParse } from "@/foundation"
import { report } from "@/platform/analytics"
import type { DatabaseOptions, ObjectDatabase } from "@/platform/database"
import { Attachment } from "./records/Attachment"
import { Message } from "./records/Message"
import type { MessageAttachment, MessageContent } from "./records/MessageContent"
import { Topic } from "./records/Topic"

export type MigrationStep = NonNullable<DatabaseOptions["migrate"]>

/** Attachments used to be stored only in the content of their messages. */
export const createAttachments: MigrationStep = (old, current) => {
  for (const { id, type, _content } of old.all("Message")) {
    const message = type === MessageType.ATTACHMENT ? current.get(Message, id as string) : undefined
    // A message that an earlier step has deleted is still in `old`, but no longer in `current`.
    if (!message) continue
    const content = readContent(_content)
    const attachments = attachmentsOf(content).map((attachment) => ({
      ...attachment,
      messageId: message.id,
      state: AttachmentState.UPLOADED,
      type: typeOf(attachment.url),
    }))
    // An attachment without a URL stays in the content, although `store` creates no record for it.
    message.content = { ...content, attachments }
    for (const attachment of attachments) store(current, message, attachment)
  }
}

/** Older local copies can't be read any more, and some attachments have no record. */
export const completeAttachments: MigrationStep = (old, current) => {
  const created = new Date()
  for (const { url } of old.all("Attachment")) {
    const attachment = current.get(Attachment, url as string)
    // The time of the upgrade replaces any earlier creation time.
    if (attachment) Object.assign(attachment, { path: null, created })
  }
  for (const topic of current.all(Topic)) topic.pinnedMessage = null

  const messages = current.all(Message).filtered("type == $0", MessageType.ATTACHMENT)
  for (const message of messages) {
    for (const attachment of attachmentsOf(message.content)) {
      const stored = attachment.url ? current.get(Attachment, attachment.url) : undefined
      if (stored) {
        stored.name = attachment.name ?? null
        stored.messageId = message.id
      } else {
        // The fields after the spread win over fields of the same name in the content.
        store(current, message, {
          ...attachment,
          created,
          messageId: message.id,
          state: AttachmentState.UPLOADED,
          type: typeOf(attachment.url),
        })
      }
    }
  }
}

/** An older version has stored type and state in the wrong fields. */
export const repairAttachments: MigrationStep = (old, current) => {
  for (const { url, type, state } of old.all("Attachment")) {
    const attachment = current.get(Attachment, url as string)
    if (!attachment) continue
    // The fields were shifted: "NEW" is a state and "MEDIA" a type. With "NEW" and "MEDIA", a.pdf
    // becomes a file that is uploaded.
    if (!type || type === "NEW") attachment.type = typeOf(attachment.url)
    if (!state || state === "MEDIA") attachment.state = AttachmentState.UPLOADED
  }
}

/** Attachments used to be stored without their room and topic. */
export const placeAttachments: MigrationStep = (old, current) => {
  for (const { url, messageId } of old.all("Attachment")) {
    const attachment = current.get(Attachment, url as string)
    const message = messageId ? current.get(Message, messageId as string) : undefined
    // Without its message, the attachment keeps the place it has.
    if (!attachment || !message) continue
    attachment.topicId = message.topicId
    attachment.roomId = message.roomId
  }
}

const readContent = (text: unknown): MessageContent =>
  safeJSONParse<MessageContent>(text as string | null) ?? {}

/** Removes the paths, because they may have been sent by other users. */
const attachmentsOf = (content?: MessageContent): MessageAttachment[] =>
  Array.isArray(content?.attachments)
    ? content.attachments.filter(Boolean).map(({ path, ...attachment }) => attachment)
    : []

/**
 * Without a URL the result is `MEDIA`.
 */
const typeOf = (url?: string): AttachmentType =>
  url && isFile(url) ? AttachmentType.FILES : AttachmentType.MEDIA

/** Skip an attachment that can't be stored. Otherwise the database could not be opened. */
const store = (current: ObjectDatabase, message: Message, attachment: MessageAttachment): void => {
  if (!attachment.url) return
  // A room or topic given by the attachment itself takes precedence over that of the message. The
  // defaults replace only undefined, not null.
  const { roomId = message.roomId, topicId = message.topicId } = attachment
  try {
    current.save(Attachment, { ...attachment, roomId, topicId })
  } catch (error) {
    report(error, "convert an attachment of an earlier version")
  }
}

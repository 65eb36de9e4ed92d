import { isMedia } from "@/chat-views"
import type { Message, MessageAttachment } from "@/data/protocol"
import { describeAttachment } from "@/data/services"
import { AttachmentState } from "@/foundation"

/** A file of a message. If several messages contain it, the oldest one describes it. */
export type SharedFile = MessageAttachment & { url: string; messageId: string; created: Date }

/** Divides the uploaded attachments of messages into photos and videos, and files. */
export const listShared = (
  messages: readonly Pick<Message, "id" | "created" | "content">[],
): { media: SharedFile[]; files: SharedFile[] } => {
  const byAddress = new Map<string, SharedFile>()
  for (const { id: messageId, created, content } of messages)
    for (const { url, ...sent } of content?.attachments ?? []) {
      if (!url || byAddress.has(url)) continue
      const file = { ...describeAttachment({ ...sent, url }), messageId, created }
      if (file.state === AttachmentState.UPLOADED) byAddress.set(url, file)
    }
  const all = [...byAddress.values()]
  return {
    media: all.filter(isMedia),
    files: all.filter((file) => !isMedia(file)),
  }
}

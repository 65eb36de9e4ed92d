import type { MessageContent } from "@/data/protocol"
import { copyFile, makePickedPath } from "@/platform/files"

/**
 * The same content with copies of its files. A message takes its files along when it is sent, so
 * two of them can't share one.
 */
export const withOwnFiles = async (content?: MessageContent): Promise<MessageContent> => {
  const attachments = content?.attachments?.map(async (attachment) => {
    const { path = "", name } = attachment
    const copy = makePickedPath(name ?? "")
    await copyFile(path, copy)
    return { ...attachment, url: copy, path: copy }
  })
  return { ...content, attachments: attachments && (await Promise.all(attachments)) }
}

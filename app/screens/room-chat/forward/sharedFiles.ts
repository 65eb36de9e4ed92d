import type { MessageAttachment, MessageContent } from "@/data/protocol"
import { copyFile, deleteFile, makePickedPath } from "@/platform/files"
import { inTurn } from "@/platform/storage"

const LOCK = "shared-files"

/**
 * Returns the content with copies of its files. Each message needs its own, because they are deleted
 * once it is sent.
 */
export const withOwnFiles = (content?: MessageContent): Promise<MessageContent> =>
  inTurn(LOCK, async () => {
    const attachments = content?.attachments?.map(async (attachment) => {
      const { path = "", name } = attachment
      const copy = makePickedPath(name ?? "")
      await copyFile(path, copy)
      return { ...attachment, url: copy, path: copy }
    })
    return { ...content, attachments: attachments && (await Promise.all(attachments)) }
  })

/** Deletes the files after all copies that were requested before are made. */
export const deleteShared = (attachments: readonly MessageAttachment[] = []): Promise<unknown> =>
  inTurn(LOCK, () => Promise.all(attachments.map(({ path = "" }) => deleteFile(path))))

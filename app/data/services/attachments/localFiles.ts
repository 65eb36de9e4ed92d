import {
  type DatabaseClient,
  type MessageAttachment,
  type MessageContent,
  Query,
} from "@/data/protocol"
import { UNSENT_STATES } from "@/foundation"
import { deleteFile, isLocalFile, listFolder } from "@/platform/files"
import type { Api } from "../Api"

type Message = {
  id: string
  roomId: string
  /** All attachments of the message. */
  attachments?: readonly MessageAttachment[]
}

/** The path of the file to upload. A file that was just picked has its path in `url`. */
export const sourceOf = ({ path, url }: MessageAttachment): string => path || url || ""

/**
 * Files that are sent again get new addresses. This deletes the records and copies of the earlier
 * attempt.
 */
export const deleteEarlierTry = (
  api: Api,
  { id, roomId, attachments = [] }: Message,
  again: readonly MessageAttachment[],
): void => {
  const { db } = api
  const ready = new Set(attachments.filter((one) => !again.includes(one)).map(({ url }) => url))
  const sources = new Set(again.map(sourceOf))
  const left = db
    .getCollection("Attachment")
    .filtered("roomId == $0 AND messageId == $1", roomId, id)
    .snapshot()
    .filter(({ url }) => !ready.has(url))
  for (const { path } of left) if (path && !sources.has(path)) api.deleteFile(path)
  db.deleteObject(left)
}

/** Deletes the picked files after their message was sent. There are encrypted copies of them. */
export const deleteSources = (api: Api, attachments: readonly MessageAttachment[]): void => {
  for (const attachment of attachments) {
    const source = sourceOf(attachment)
    const copy = api.db.getById("Attachment", attachment.url ?? "")?.path
    if (isLocalFile(source) && source !== copy) api.deleteFile(source)
  }
}

/**
 * Deletes picked files and recordings whose messages were never written or don't exist any more.
 */
export const deleteForgotten = async (db: DatabaseClient, pickedFiles: string): Promise<void> => {
  const names = await listFolder(pickedFiles)
  // Messages in a database that can't be opened now may still need these files.
  if (await db.hasSetAside()) return
  if (!names.length || !db.connected) return
  const unsent = db.getCollection("Message").filtered(Query.OR("state", UNSENT_STATES))
  const needed = [...unsent].flatMap(({ content }) => [
    content?.url ?? "",
    ...(content?.attachments ?? []).map(sourceOf),
  ])
  const ids = new Set(needed.map(idOf))
  const forgotten = names.filter((name) => !ids.has(idOf(name)))
  await Promise.all(forgotten.map((name) => deleteFile(`${pickedFiles}/${name}`)))
}

/**
 * Returns the id at the start of a picked file's name. The rest of the name may be encoded
 * differently in different places, so only the id is compared.
 */
const idOf = (path: string): string => path.split("/").at(-1)!.slice(0, 36)

/**
 * Cancels the uploads of a message that will never be sent, and deletes its attachments and files.
 */
export const deleteUnsentFiles = (
  api: Api,
  { id, roomId, content }: { id: string; roomId: string; content?: MessageContent },
): void => {
  const attachments = content?.attachments ?? []
  for (const attachment of attachments) api.uploads.get(sourceOf(attachment))?.()
  // The recording of a voice message.
  if (content?.url && isLocalFile(content.url)) api.deleteFile(content.url)
  deleteSources(api, attachments)
  deleteEarlierTry(api, { id, roomId }, [])
}

import {
  type DatabaseClient,
  type MessageAttachment,
  type MessageContent,
  Query,
} from "@/data/protocol"
import { MessageState } from "@/foundation"
import { deleteFile, isLocalFile, listFolder } from "@/platform/files"
import type { Api } from "../Api"

type Message = {
  id: string
  roomId: string
  /** All its attachments. */
  attachments?: readonly MessageAttachment[]
}

/** The file that is uploaded. One just picked has its path for an address. */
export const sourceOf = ({ path, url }: MessageAttachment): string => path || url || ""

/** What is sent again gets new addresses: the records and copies of the earlier try go. */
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

/** Once a message has left, the picked files aren't needed: encrypted copies of them are kept. */
export const deleteSources = (api: Api, attachments: readonly MessageAttachment[]): void => {
  for (const attachment of attachments) {
    const source = sourceOf(attachment)
    const copy = api.db.getById("Attachment", attachment.url ?? "")?.path
    if (isLocalFile(source) && source !== copy) api.deleteFile(source)
  }
}

/** Deletes what was chosen for messages that were never written, or are gone. */
export const deleteForgotten = async (db: DatabaseClient, pickedFiles: string): Promise<void> => {
  const names = await listFolder(pickedFiles)
  // Messages that can't be read now may need any of them.
  if (await db.hasSetAside()) return
  if (!names.length || !db.connected) return
  const unsent = db.getCollection("Message").filtered(Query.OR("state", UNSENT))
  const needed = [...unsent].flatMap(({ content }) => content?.attachments?.map(sourceOf) ?? [])
  const ids = new Set(needed.map(idOf))
  const forgotten = names.filter((name) => !ids.has(idOf(name)))
  await Promise.all(forgotten.map((name) => deleteFile(`${pickedFiles}/${name}`)))
}

const UNSENT = [MessageState.DRAFT, MessageState.SENDING, MessageState.FAILED]

/** The names of picked files begin with it. What follows may be written in several ways. */
const idOf = (path: string): string => path.split("/").at(-1)!.slice(0, 36)

/** With a message that will never be sent go its uploads, its records and its files. */
export const deleteUnsentFiles = (
  api: Api,
  { id, roomId, content }: { id: string; roomId: string; content?: MessageContent },
): void => {
  const attachments = content?.attachments ?? []
  for (const attachment of attachments) api.uploads.get(sourceOf(attachment))?.()
  deleteSources(api, attachments)
  deleteEarlierTry(api, { id, roomId }, [])
}

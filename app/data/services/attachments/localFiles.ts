import type { MessageAttachment } from "@/data/protocol"
import type { Api } from "../Api"

type Message = {
  id: string
  roomId: string
  /** All its attachments. */
  attachments?: readonly MessageAttachment[]
}

/** What is sent again gets new addresses: the records and copies of the earlier try go. */
export const deleteEarlierTry = (
  api: Api,
  { id, roomId, attachments = [] }: Message,
  again: readonly MessageAttachment[],
): void => {
  const { db } = api
  const ready = new Set(attachments.filter((one) => !again.includes(one)).map(({ url }) => url))
  const sources = new Set(again.map(({ path, url }) => path || url))
  const left = db
    .getCollection("Attachment")
    .filtered("roomId == $0 AND messageId == $1", roomId, id)
    .snapshot()
    .filter(({ url }) => !ready.has(url))
  for (const { path } of left) if (!sources.has(path ?? "")) api.deleteFile(path)
  db.deleteObject(left)
}

/** Once a message has left, the picked files aren't needed: encrypted copies of them are kept. */
export const deleteSources = (api: Api, attachments: readonly MessageAttachment[]): void => {
  for (const { url, path } of attachments) {
    if (path !== api.db.getById("Attachment", url ?? "")?.path) api.deleteFile(path)
  }
}

import { type DatabaseClient, type Message, Query } from "@/data/protocol"
import { MessageState, TopicType } from "@/foundation"
import type { Api } from "../Api"
import { deleteUnsentFiles } from "../attachments/localFiles"

/** Asks the service to delete messages for everybody; its event then removes them here too. */
export const deleteSent = async (api: Api, messages: readonly Message[]): Promise<void> => {
  const sent = messages.flatMap(({ uuid, roomId, topicId }) =>
    uuid ? [{ uuid, roomId, topicId: topicId ?? undefined }] : [],
  )
  clearPins(
    api.db,
    sent.map(({ uuid }) => uuid),
  )
  // A selection made in the view of a whole room holds messages of several topics.
  const byTopic = Map.groupBy(sent, ({ topicId }) => topicId)
  const requests = [...byTopic].map(([topicId, selected]) => {
    const messageUuids = selected.map(({ uuid }) => uuid)
    const selection = { roomId: selected[0]!.roomId, topicId, messageUuids }
    if (api.socket?.connected) return api.socket.deleteMessages(selection)
    return api.http.deleteMessages(selection)
  })
  await Promise.all(requests)
}

/** A thread of comments names its message in the same place, and keeps it. */
export const clearPins = (db: DatabaseClient, uuids: readonly string[]): void => {
  const pinning = db
    .getCollection("Topic")
    .filtered(`(${Query.OR("pinnedMessage", uuids)}) AND type != $0`, TopicType.Comment)
  const topics = pinning.map(({ id }) => ({ id, pinnedMessage: "" }))
  if (topics.length) db.safeSave("Topic", topics)
}

type Removal = "nothing" | "removed" | "stopped"

/**
 * Removes messages that never left the device, oldest first, up to one that is on its way to the
 * service right now.
 */
export const removeUnsent = (api: Api, ids: readonly string[]): Removal => {
  const { db } = api
  const unsent = db
    .getCollection("Message")
    .filtered(`(${Query.OR("id", ids)}) AND (${Query.OR("state", UNSENT)}) SORT(created ASC)`)
    .snapshot()
  const end = unsent.findIndex(({ state }) => state === MessageState.PROCESSING)
  const removed = end < 0 ? unsent : unsent.slice(0, end)
  if (removed.length) {
    db.safeSave(
      "Message",
      removed.map(({ id }) => ({ id, state: MessageState.REMOVED })),
    )
    for (const message of removed) deleteUnsentFiles(api, message)
  }
  if (end >= 0) return "stopped"
  return removed.length ? "removed" : "nothing"
}

const UNSENT = [MessageState.SENDING, MessageState.FAILED, MessageState.PROCESSING]

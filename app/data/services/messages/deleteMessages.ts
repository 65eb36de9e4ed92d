import { type DatabaseClient, type Message, Query, type Topic } from "@/data/protocol"
import { groupBy, MessageState, TopicType, UNCONFIRMED_STATES } from "@/foundation"
import type { Results } from "@/platform/database"
import { isConnected } from "@/platform/network"
import type { Api } from "../Api"
import { deleteUnsentFiles } from "../attachments/localFiles"
import { deletedByViewer } from "../sending/drafts"
import { isConfirmedLive } from "../sending/isConfirmedLive"
import { isEdit, NOT_GONE } from "./situations"

/**
 * Deletes messages for all members. They are only deleted on this device after the service has
 * confirmed it. Rejects otherwise.
 */
export const deleteSent = async (api: Api, messages: readonly Message[]): Promise<void> => {
  // Messages selected in the view of the whole room can belong to several topics.
  const byTopic = groupBy(
    messages.filter(({ uuid }) => uuid),
    ({ topicId }) => topicId ?? undefined,
  )
  await Promise.all([...byTopic].map(([topicId, selected]) => deleteFrom(api, topicId, selected)))
}

const deleteFrom = async (api: Api, topicId: string | undefined, messages: readonly Message[]) => {
  const { db } = api
  const ids = messages.map(({ id }) => id)
  const messageUuids = messages.map(({ uuid }) => uuid!)
  const selection = { roomId: messages[0]!.roomId, topicId, messageUuids }
  const left = selectLeft(db, ids)
  const pins = clearPins(db, messageUuids)
  for (const message of messages) deletedByViewer.add(message)
  // Without a network, the websocket would send this later, although the user was told that it had
  // failed.
  const isDeleted =
    isConnected() &&
    (await isConfirmedLive(api, left, (socket) => socket.deleteMessages(selection)))
  if (isDeleted || !db.connected) return
  try {
    await api.http.deleteMessages(selection)
  } catch (failure) {
    db.safeSave("Topic", pins)
    for (const message of messages) deletedByViewer.delete(message)
    throw failure
  }
  if (db.connected) await api.updateMessagesFromEvent({ state: MessageState.REMOVED, messageUuids })
}

/** The messages that are not deleted or moved yet. */
const selectLeft = (db: DatabaseClient, ids: readonly string[]): Results<Message> => {
  const filter = `(${Query.OR("id", ids)}) AND ${NOT_GONE}`
  return db.getCollection("Message").filtered(filter)
}

/**
 * Unpins messages, and returns the pins so that they can be restored. Topics of comments are
 * skipped: their `pinnedMessage` is the commented message.
 */
export const clearPins = (db: DatabaseClient, uuids: readonly string[]): Pin[] => {
  const pinning = db
    .getCollection("Topic")
    .filtered(`(${Query.OR("pinnedMessage", uuids)}) AND type != $0`, TopicType.Comment)
  const pins = pinning.map(({ id, pinnedMessage }) => ({ id, pinnedMessage }))
  if (pins.length)
    db.safeSave(
      "Topic",
      pins.map(({ id }) => ({ id, pinnedMessage: "" })),
    )
  return pins
}

type Pin = Pick<Topic, "id" | "pinnedMessage">

type Removal = "nothing" | "removed" | "stopped"

/**
 * Deletes messages that were not sent, oldest first. Stops at a message that is just being sent.
 */
export const removeUnsent = (api: Api, ids: readonly string[]): Removal => {
  const { db } = api
  const unsent = db
    .getCollection("Message")
    .filtered(
      `(${Query.OR("id", ids)}) AND (${Query.OR("state", UNCONFIRMED_STATES)}) SORT(created ASC)`,
    )
    .snapshot()
    .filter((message) => !isEdit(message))
  const end = unsent.findIndex(({ state }) => state === MessageState.PROCESSING)
  const removed = end < 0 ? unsent : unsent.slice(0, end)
  if (removed.length) {
    db.safeSave(
      "Message",
      removed.map(({ id }) => ({ id, state: MessageState.REMOVED, untold: "deletion" })),
    )
    for (const message of removed) deleteUnsentFiles(api, message)
  }
  if (end >= 0) return "stopped"
  return removed.length ? "removed" : "nothing"
}

import {
  castInSlices,
  type DatabaseClient,
  type FrameHead,
  Query,
  ReactionsDatabaseJSONSchema,
} from "@/data/protocol"
import { chunkArray, nextTask, noop } from "@/foundation"
import type { Api } from "../Api"

/** Stores the reactions to some messages, as received from the service. It never fails. */
export const storeReactions = (
  api: Api,
  data: unknown,
  frame: Partial<FrameHead> = {},
): Promise<void> => {
  const { db } = api
  // Storing a long list takes a while. Later lists wait, so that the newest values win.
  queue = queue
    .then(async () => {
      const place = findPlace(data, frame.requestId)
      await store(db, data, place.roomId)
      if (db.connected) api.updateTopicsSynced(place)
    })
    .catch(noop)
  return queue
}

let queue = Promise.resolve()

const store = async (db: DatabaseClient, data: unknown, roomId?: string): Promise<void> => {
  const messages = (await castInSlices(ReactionsDatabaseJSONSchema, data)) ?? []
  for (const slice of chunkArray(messages, SLICE)) {
    const reactions = slice.flatMap((message) =>
      (message.reactions ?? []).map((reaction) => ({ ...reaction, roomId, toggles: 0 })),
    )
    const ids = new Set(reactions.map(({ id }) => id))
    const uuids = slice.map(({ messageUUID }) => messageUUID)
    db.safeBulkSave(() => {
      const known = [...db.getCollection("Reaction").filtered(Query.OR("messageUUID", uuids))]
      db.deleteObject(known.filter(({ id }) => !ids.has(id)))
      db.saveHandler("Reaction", reactions)
    })
    await nextTask()
  }
}

/** How many messages are stored at once without blocking the page noticeably. */
const SLICE = 500

type Place = { roomId?: string; topicId?: string }

/**
 * The room and topic of the reactions. In the answer to a switch of topic they are in the request
 * id, in other events in the data.
 */
const findPlace = (data: unknown, requestId = ""): Place => {
  const [roomId, topicId] = requestId.split("|")
  if (roomId && topicId) return { roomId, topicId }
  const [first] = Array.isArray(data) ? data : []
  if (!first) return { roomId }
  return { roomId: asId(first.roomId), topicId: asId(first.topicId) }
}

const asId = (id: unknown): string | undefined => (id ? String(id) : undefined)

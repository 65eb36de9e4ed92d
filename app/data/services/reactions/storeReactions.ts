import {
  castInSlices,
  type DatabaseClient,
  type FrameHead,
  Query,
  ReactionsDatabaseJSONSchema,
} from "@/data/protocol"
import { chunkArray, nextTask } from "@/foundation"
import { reporting } from "@/platform/analytics"
import type { Api } from "../Api"
import { completeReactions } from "../synchronisation/marks"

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
      await store(db, data, findRoom(data, frame.requestId))
      completeReactions(db, frame.requestId)
    })
    .catch(reporting("store reactions"))
  return queue
}

let queue = Promise.resolve()

const store = async (db: DatabaseClient, data: unknown, roomId?: string): Promise<void> => {
  const messages = (await castInSlices(ReactionsDatabaseJSONSchema, data)) ?? []
  for (const slice of chunkArray(messages, SLICE)) {
    const reactions = slice.flatMap((message) =>
      (message.reactions ?? []).map((reaction, position) => ({
        ...reaction,
        position,
        roomId,
        toggles: 0,
      })),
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

/**
 * The id of the room. In the answer to a switch of topic it is in the request id, in other events in
 * the data.
 */
const findRoom = (data: unknown, requestId = ""): string | undefined => {
  const [roomId, topicId] = requestId.split("|")
  if (roomId && topicId) return roomId
  const [first] = Array.isArray(data) ? data : []
  return first?.roomId ? String(first.roomId) : roomId
}

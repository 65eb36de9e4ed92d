import type { DatabaseClient, Message } from "@/data/protocol"
import { MessageState } from "@/foundation"
import { StoredBefore } from "../synchronisation/StoredBefore"
import { forgetLastMessages } from "./receiveMessage"
import { isGone, MISSING } from "./situations"
import { storeRemoval } from "./storeReceived"
import type { MessageScope, ReceivedMessage } from "./types"

/** The stored messages of a room without comments, or the comments of a topic. */
export const rememberMessages = (
  db: DatabaseClient,
  { roomId, topicId }: MessageScope,
): StoredBefore<"Message"> => {
  const scope = topicId ? "topicId == $0" : "roomId == $0 AND isComment == false"
  const filter = `${scope} AND uuid != null`
  const messages = db.getCollection("Message").filtered(filter, topicId ?? roomId ?? "")
  return new StoredBefore(
    db,
    "Message",
    messages.snapshot().filter(({ state }) => !isGone(state)),
  )
}

/**
 * Removes the messages that a complete answer lacks, because they were deleted or moved. `store`
 * stores the answer.
 */
export const removeMissing = async (
  db: DatabaseClient,
  before: StoredBefore<"Message">,
  received: readonly ReceivedMessage[],
  store: () => Promise<void>,
): Promise<void> => {
  const missing = before.selectMissing(new Set(received.map(({ id }) => id)))
  // First only as moved, so that their copies in other topics take over the attachments.
  mark(db, missing, MessageState.MOVED)
  await store()
  mark(db, missing, MessageState.REMOVED)
}

const mark = (db: DatabaseClient, messages: readonly Message[], state: MessageState) => {
  if (!messages.length) return
  const uuids = messages.map(({ uuid }) => uuid!)
  const ids = messages.map(({ id }) => id)
  db.safeBulkSave(() => {
    storeRemoval(db, uuids, state)
    db.saveHandler(
      "Message",
      ids.map((id) => ({ id, modified: MISSING })),
    )
    forgetLastMessages(db, ids)
  })
}

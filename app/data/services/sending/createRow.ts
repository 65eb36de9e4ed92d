import { cast, type DatabaseClient, MessageDatabaseJSONSchema } from "@/data/protocol"
import { MessageState } from "@/foundation"
import { getServiceTime } from "@/platform/http"
import { isSameVersion } from "./corrections"
import type { OutgoingMessage } from "./types"

/** Returns the values to store for an outgoing message. */
export const createRow = (
  db: DatabaseClient,
  message: OutgoingMessage,
  { id, isWaiting }: { id: string; isWaiting: boolean },
) => {
  const stored = db.getById("Message", id)
  // A message that was only stored so far, or is edited while it waits for the network, keeps its
  // place in the chat.
  const hasPlace = isWaiting || stored?.state === MessageState.SENDING
  const time = hasPlace && stored ? stored.created.toISOString() : nextTimeIn(db, message.roomId)
  const earlierTry = stored?.state === MessageState.DRAFT ? undefined : stored
  const row = cast(MessageDatabaseJSONSchema, message, { context: { isLocal: true } })
  const values = {
    ...row,
    id,
    roomId: message.roomId,
    created: message.created ?? time,
    modified: time,
    // A draft or an earlier try may have had others. Without a value, they would stay.
    mentions: row.mentions ?? [],
    originalId: row.originalId ?? null,
    editedId: message.editedId ?? null,
    // A paid post that is sent again keeps its price, unless the user has chosen another one.
    viewCost: message.viewCost ?? earlierTry?.viewCost,
    currency: message.currency ?? earlierTry?.currency ?? row.currency,
    paymentRule: earlierTry?.paymentRule ?? row.paymentRule,
    // The viewer's own messages are never unread.
    read: true,
  }
  const isChanged = earlierTry && (earlierTry.untold || !isSameVersion(earlierTry, values))
  return { ...values, untold: isChanged ? ("change" as const) : null }
}

/**
 * Returns the time for a new message. It is later than all messages in the room, even if the
 * estimate of the service's time is too early.
 */
const nextTimeIn = (db: DatabaseClient, roomId: string): string => {
  const now = getServiceTime().getTime()
  const newest = db.getById("Room", roomId)?.lastMessage?.created.getTime() ?? 0
  const earliest = Math.max(newest, latest) + 1
  // Ignore large differences: before the service has told its time, `latest` may be wrong by hours.
  latest = earliest - now < MINUTE ? Math.max(now, earliest) : now
  return new Date(latest).toISOString()
}

const MINUTE = 60_000

/** The time of the last message written on this device. */
let latest = 0

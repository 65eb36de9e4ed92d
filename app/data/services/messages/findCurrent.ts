import type { Message } from "@/data/protocol"
import { MessageState } from "@/foundation"
import type { Api } from "../Api"
import { isGone } from "./situations"

/**
 * Finds the message under which a stored one exists now: its copy if it was moved to another topic, or
 * nothing if it was deleted. The copy has another id, but the same author and time.
 */
export const findCurrent = ({ db }: Api, message: Message): Message | undefined => {
  const { state, roomId, creatorId, created } = message
  if (state !== MessageState.MOVED) return isGone(state) ? undefined : message
  const copies = db
    .getCollection("Message")
    .filtered("roomId == $0 AND creatorId == $1 AND created == $2", roomId, creatorId, created)
    .snapshot()
    .filter((copy) => !isGone(copy.state))
  // Two messages could have the same time. Don't confuse them.
  return copies.length === 1 ? copies[0] : undefined
}

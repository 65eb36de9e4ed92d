import type { Message } from "@/data/protocol"
import { MESSAGE_USER_TYPES } from "@/foundation"
import { findPlace, type History } from "./section"
import type { UnreadMark } from "./separators"

/** More than these aren't marked: whoever has missed that much starts with the newest. */
const MOST = 50

/**
 * The message from which on the viewer has read nothing, while that is still stored.
 *
 * @param count how many are unread; some of them may not be in this history
 */
export const findFirstUnread = (history: History, count: number): Message | undefined => {
  if (count < 1 || count > MOST) return undefined
  let first: Message | undefined
  let found = 0
  for (const message of history) {
    if (message.read || !MESSAGE_USER_TYPES.includes(message.type)) continue
    first = message
    found += 1
    if (found === count) break
  }
  return first
}

/** A single message that is new needs no mark: it is seen at once. */
export const markUnread = (
  history: History,
  first: Message | undefined,
  viewerId: string,
): UnreadMark | undefined => {
  const place = first ? findPlace(history, first) : -1
  if (!first || place < 1) return undefined
  const others = history
    .slice(0, place + 1)
    .filter(({ type, creatorId }) => creatorId !== viewerId && MESSAGE_USER_TYPES.includes(type))
  return { message: first, count: others.length }
}

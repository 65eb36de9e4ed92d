import { MESSAGE_USER_TYPES } from "@/foundation"
import type { History } from "./section"
import type { UnreadMark } from "./separators"

/** More than these aren't marked: whoever has missed that much starts with the newest. */
const MOST = 50

/**
 * The message from which on the viewer has read nothing, while that is still stored.
 *
 * @param count how many are unread; some of them may not be in this history
 */
export const findFirstUnread = (history: History, count: number): string | undefined => {
  if (count < 1 || count > MOST) return undefined
  let first: string | undefined
  let found = 0
  for (const { id, read, type } of history) {
    if (read || !MESSAGE_USER_TYPES.includes(type)) continue
    first = id
    found += 1
    if (found === count) break
  }
  return first
}

/** A single message that is new needs no mark: it is seen at once. */
export const markUnread = (
  history: History,
  firstId: string | undefined,
  viewerId: string,
): UnreadMark | undefined => {
  const place = firstId === undefined ? -1 : history.findIndex(({ id }) => id === firstId)
  if (place < 1) return undefined
  const count = history
    .slice(0, place + 1)
    .filter(({ type, creatorId }) => creatorId !== viewerId && MESSAGE_USER_TYPES.includes(type))
  return { id: history[place]!.id, count: count.length }
}

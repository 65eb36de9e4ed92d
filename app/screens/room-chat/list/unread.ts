import type { Message } from "@/data/protocol"
import { MESSAGE_USER_TYPES } from "@/foundation"
import { findPlace, type History } from "./section"
import type { UnreadMark } from "./separators"

/** If more messages are unread, they aren't marked, and the list opens at the newest one. */
const MAX_MARKED = 50

/**
 * Returns the oldest unread message. Call it before the messages are marked as read.
 *
 * @param count the number of unread messages; some of them may be missing in this history
 */
export const findFirstUnread = (history: History, count: number): Message | undefined => {
  if (count < 1 || count > MAX_MARKED) return undefined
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

/**
 * Returns the first unread message after new ones have arrived.
 *
 * @param known the first unread message until now
 * @param missed the first one that isn't marked as read yet
 */
export const moveMark = (
  known: Message | undefined,
  missed: Message | undefined,
  { isFollowing, isLive }: { isFollowing: boolean; isLive: boolean },
): Message | undefined => {
  // The list shows all of them.
  if (isFollowing && isLive) return undefined
  if (!known || !missed) return known ?? missed
  // Messages may arrive newest first. At the end of the list, the viewer has read what was known.
  return isFollowing || missed.created < known.created ? missed : known
}

/** A single unread message isn't marked, because it is visible at the end of the list anyway. */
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
  return others.length > 1 ? { message: first, count: others.length } : undefined
}

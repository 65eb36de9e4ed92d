import { isSameDay } from "date-fns"
import type { Message } from "@/data/protocol"
import { findPlace, type History } from "./section"

/** The separator above a message: a new day (as a time value) or the number of unread messages. */
export type Separator = { day?: number; unreadCount?: number }

/** The first unread message, and the number of unread messages. */
export type UnreadMark = { message: Message; count: number }

/** @param older the message above this one; absent for the first message of the list */
export const chooseSeparator = (
  message: Message,
  older?: Message,
  unread?: UnreadMark,
): Separator | undefined => {
  if (unread?.message.id === message.id) return { unreadCount: unread.count }
  if (older && isSameDay(message.created, older.created)) return undefined
  return { day: message.created.getTime() }
}

/**
 * A search result has the same separator as in the history. Only the oldest result always shows its
 * day.
 */
export const chooseSeparatorOfFound = (
  message: Message,
  older: Message | undefined,
  history: History,
): Separator | undefined => {
  if (!older) return { day: message.created.getTime() }
  const place = findPlace(history, message)
  const next = place < 0 ? undefined : history[place + 1]
  return next && chooseSeparator(message, next)
}

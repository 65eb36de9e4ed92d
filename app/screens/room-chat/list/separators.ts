import { isSameDay } from "date-fns"
import type { Message } from "@/data/protocol"
import { findPlace, type History } from "./section"

/** What stands above a message: the day that begins with it, or how many unread ones do. */
export type Separator = { day?: number; unreadCount?: number }

/** Above which message the unread ones begin, and how many they are. */
export type UnreadMark = { message: Message; count: number }

/** @param older the message before this one, if there is any */
export const chooseSeparator = (
  message: Message,
  older?: Message,
  unread?: UnreadMark,
): Separator | undefined => {
  if (unread?.message.id === message.id) return { unreadCount: unread.count }
  if (older && isSameDay(message.created, older.created)) return undefined
  return { day: message.created.getTime() }
}

/** A found message has the separator that it has in the history; the oldest one names its day. */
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

import { isSameDay } from "date-fns"
import type { Message } from "@/data/protocol"

/** What begins at a message: a new day (as a time value), or the unread messages and their number. */
export type Separator = { day?: number; unreadCount?: number }

/** The first unread message, and the number of unread messages. */
export type UnreadMark = { message: Message; count: number }

/** @param older the message above this one; absent for the first message of the list */
export const chooseSeparator = (
  message: Message,
  older?: Message,
  unread?: UnreadMark,
): Separator => ({
  day: older && isSameDay(message.created, older.created) ? undefined : message.created.getTime(),
  unreadCount: unread?.message.id === message.id ? unread.count : undefined,
})

import type { Message } from "@/data/protocol"

/** The messages of a topic, newest first. */
export type History = readonly Message[]

/** The list contains this many messages before and after the one that is being read. */
export const REACH = 400

/**
 * Returns the section of the history that the list contains, from `start` up to but not including
 * `end`. With all messages of a large room, the list would be slow to open and to update.
 *
 * @param anchor the message that is being read; it may be deleted
 */
export const sectionAround = (history: History, anchor?: Message) => {
  const place = placeOf(history, anchor)
  return { start: Math.max(0, place - REACH), end: Math.min(history.length, place + REACH) }
}

/** Compares ids, because a message becomes a new object with each change. */
export const findPlace = (history: History, { id }: Message): number =>
  history.findIndex((message) => message.id === id)

const placeOf = (history: History, message?: Message): number => {
  if (!message) return 0
  const place = findPlace(history, message)
  return place < 0 ? countNewer(history, message.created) : place
}

const countNewer = (history: History, time: Date): number => {
  let low = 0
  let high = history.length
  while (low < high) {
    const middle = (low + high) >> 1
    if (history[middle]!.created > time) low = middle + 1
    else high = middle
  }
  return low
}

import type { Message } from "@/data/protocol"

/** Newest first. */
export type History = readonly Message[]

/** The list holds as many messages on either side of what is being read. */
export const REACH = 400

/**
 * The part of a history that the list holds, from `start` to before `end`: with all messages of a
 * large room it would open slowly, and take its time with each new one.
 *
 * @param anchor a message that is being read, or was until it was deleted
 */
export const sectionAround = (history: History, anchor?: Message) => {
  const place = placeOf(history, anchor)
  return { start: Math.max(0, place - REACH), end: Math.min(history.length, place + REACH) }
}

/** By id, because each change of a message makes another object of it. */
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

import type { Message } from "@/data/protocol"
import type { Edges } from "./ScrollPlace"

/** The messages of a topic, newest first. */
export type History = readonly Message[]

/** The messages that the list renders: the anchor with so many newer and older ones. */
export type Section = {
  /** It may be deleted. Without it, the section starts at the newest message. */
  anchor?: Message
  newer: number
  older: number
}

/** Returns the positions of the section in the history, from `start` up to but not including `end`. */
export const locate = (history: History, { anchor, newer, older }: Section) => {
  const place = placeOf(history, anchor)
  return { start: Math.max(0, place - newer), end: Math.min(history.length, place + older + 1) }
}

/** What the list does by itself. */
export type Motion =
  /** The visible messages stay where they are, whatever changes around them. */
  | { name: "staying"; message?: undefined }
  /** The list is at its end, and scrolls to new messages. */
  | { name: "following"; message?: undefined }
  /** The message appears in the middle of the screen once enough rows are rendered. */
  | { name: "opening"; message: Message }
  /**
   * The list scrolls until the message is in the middle of the screen. Without a message, it scrolls
   * to its end.
   */
  | { name: "gliding"; message?: Message }

export const FOLLOWING: Motion = { name: "following" }
const STAYING: Motion = { name: "staying" }

export type MotionEvent =
  /** The list is at its message, or the user has stopped it on the way there. */
  | "arrived"
  | "scrolledUp"
  /** The list was scrolled down, or rows have changed. */
  | "changed"

/**
 * Decides what the list does next.
 *
 * @param isAtEnd whether the newest message is visible now
 */
export const chooseMotion = (motion: Motion, event: MotionEvent, isAtEnd: boolean): Motion => {
  if (motion.message && event !== "arrived") return motion
  if (isAtEnd) return FOLLOWING
  // New messages can already be below the screen, or the list is still gliding to its end.
  return event === "changed" ? motion : STAYING
}

/**
 * Decides which rows to render next, so that they are ready before they scroll into view. The
 * answer counts from the first rendered row and can be outside of the rendered ones. It is undefined
 * if those suffice.
 *
 * @param rows the edges of the rendered rows, from old to new
 * @param height of the screen
 */
export const chooseRows = (
  rows: readonly Edges[],
  height: number,
  {
    isGoingDown,
    hasOlder,
    hasNewer,
  }: { isGoingDown: boolean; hasOlder: boolean; hasNewer: boolean },
): { first: number; last: number } | undefined => {
  const { top, bottom } = boundsOf(rows)
  const above = isGoingDown ? BEHIND : AHEAD
  const below = isGoingDown ? AHEAD : BEHIND
  const lacksOlder = hasOlder && top > -above
  const lacksNewer = hasNewer && bottom < height + below
  if (!lacksOlder && !lacksNewer) return undefined
  const count = (blank: number) => Math.max(STEP, Math.ceil(blank / averageHeight(rows)))
  const first = findRow(rows, -KEPT)
  const last = findRow(rows, height + KEPT)
  return {
    first: lacksOlder ? -count(top) : first,
    last: lacksNewer ? rows.length - 1 + count(height - bottom) : last,
  }
}

/** Returns the index of the row at a distance from the top of the screen, or of the nearest one. */
export const findRow = (rows: readonly Edges[], distance: number): number => {
  const index = rows.findIndex(({ bottom }) => bottom > distance)
  return index < 0 ? rows.length - 1 : index
}

/** Whether a part of the screen shows no rows although there are messages for it. */
export const isBlank = (
  rows: readonly Edges[],
  height: number,
  { hasOlder, hasNewer }: { hasOlder: boolean; hasNewer: boolean },
): boolean => {
  const { top, bottom } = boundsOf(rows)
  return (hasOlder && top > 0) || (hasNewer && bottom < height)
}

/**
 * If the user has scrolled past all rendered rows, estimates by how many messages the middle of the
 * screen is older than the oldest row, or newer than the newest one (negative).
 */
export const countSkipped = (rows: readonly Edges[], height: number): number => {
  const { top, bottom } = boundsOf(rows)
  const points = top > height ? top - height / 2 : bottom < 0 ? bottom - height / 2 : 0
  return Math.round(points / averageHeight(rows))
}

const boundsOf = (rows: readonly Edges[]): Edges => ({
  top: rows[0]?.top ?? 0,
  bottom: rows.at(-1)?.bottom ?? 0,
})

/** Some messages aren't shown and have no height. */
const averageHeight = (rows: readonly Edges[]): number => {
  const { top, bottom } = boundsOf(rows)
  return Math.max(20, (bottom - top) / rows.length)
}

/** Rows are rendered this many points before they scroll into view. */
const AHEAD = 1500
/** The same for the direction from which the user comes. */
const BEHIND = 600
/** Rows are removed when they are further away than this many points. */
const KEPT = 2300
/** The smallest number of rows to render at once. */
const STEP = 4

/** Compares ids, because a message becomes a new object with each change. */
export const findPlace = (history: History, { id, created }: Message): number => {
  // The time leads to most messages at once. Some have the same time as others.
  const place = countNewer(history, created)
  return history[place]?.id === id ? place : history.findIndex((message) => message.id === id)
}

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

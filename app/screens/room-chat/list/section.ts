import type { Message } from "@/data/protocol"

/** A history, newest first. */
export type History = readonly Message[]

/**
 * The part of a history that the list holds: a list of all messages of a large room would take too
 * long to open. Its limits are times, so what comes in between them belongs to it.
 */
export type Section = { from: number; until: number }

/** As many messages as the list gets at once. */
export const PAGE = 1000

/** The part with this message well inside; 0 is the newest. */
export const sectionAround = (history: History, index = 0): Section => ({
  from: timeOf(history, Math.min(index + PAGE, history.length) - 1),
  until: index < PAGE ? Number.POSITIVE_INFINITY : timeOf(history, index - PAGE),
})

export const addOlder = (history: History, section: Section): Section => {
  const { end } = boundsOf(history, section)
  return { ...section, from: timeOf(history, Math.min(end + PAGE, history.length) - 1) }
}

export const addNewer = (history: History, section: Section): Section => {
  const { start } = boundsOf(history, section)
  const until = start < PAGE ? Number.POSITIVE_INFINITY : timeOf(history, start - PAGE)
  return { ...section, until }
}

/** The place of the part in the history. */
export const boundsOf = (history: History, { from, until }: Section) => ({
  start: until === Number.POSITIVE_INFINITY ? 0 : countFrom(history, until + 1),
  end: countFrom(history, from),
})

const timeOf = (history: History, index: number): number =>
  history[index]?.created.getTime() ?? Number.POSITIVE_INFINITY

/** How many messages are as new as `time`, or newer. */
const countFrom = (history: History, time: number): number => {
  let low = 0
  let high = history.length
  while (low < high) {
    const middle = (low + high) >> 1
    if (timeOf(history, middle) >= time) low = middle + 1
    else high = middle
  }
  return low
}

/** The messages whose numbers of views are asked for, by their places in the history. */
export type ViewsWindow = { start: number; size: number }

export const FIRST_WINDOW: ViewsWindow = { start: 0, size: 50 }

const REACH = 25
/** A smaller move is not worth a request. */
const TOLERANCE = 10

/** @param middle the place of the message in the middle of the screen */
export const moveWindow = (known: ViewsWindow, middle: number, count: number): ViewsWindow => {
  const before = Math.min(REACH, middle)
  const after = Math.min(REACH, count - middle - 1)
  const start = middle - before
  return Math.abs(start - known.start) > TOLERANCE ? { start, size: before + after } : known
}

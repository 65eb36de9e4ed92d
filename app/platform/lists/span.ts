/** A part of a list: the rows from `start` up to, but not including, `end`. */
export type Span = { start: number; end: number }

/** Rows outside of the screen, in the direction of the scroll and against it. */
const AHEAD = 20
const BEHIND = 4
/**
 * So many rows outside of the screen are added at once while the list scrolls slowly. More would
 * delay the frame, so they follow with the next ones.
 */
const STEP = 3

/** Returns all rows that should be ready while these are visible. */
export const spanAround = (visible: Span, count: number, isBackward: boolean): Span => ({
  start: Math.max(0, visible.start - (isBackward ? AHEAD : BEHIND)),
  end: Math.min(count, visible.end + (isBackward ? BEHIND : AHEAD)),
})

/**
 * Returns the rows for the next frame: the visible ones, those that are ready already, and a few
 * more. At first and after a jump, only the visible ones.
 *
 * `moved` is the number of rows that the list has scrolled since the last frame. Until the next one,
 * it will scroll about as far, so as many rows have to be ready.
 */
export const growSpan = (
  ready: Span,
  visible: Span,
  wanted: Span,
  isBackward: boolean,
  moved: number,
): Span => {
  if (ready.start >= visible.end || ready.end <= visible.start) return visible
  const start = Math.max(wanted.start, Math.min(ready.start, visible.start))
  const end = Math.min(wanted.end, Math.max(ready.end, visible.end))
  const step = Math.max(STEP, moved)
  const [before, after] = [start - wanted.start, wanted.end - end]
  const addedBefore = Math.min(before, isBackward ? step : Math.max(0, step - after))
  return { start: start - addedBefore, end: end + Math.min(after, step - addedBefore) }
}

/**
 * Returns the rows of the span in order, together with distant ones that have been rendered before.
 * These stay until another row needs their elements, because removing elements and creating them
 * again takes longer than reusing them. In total, there are never more rows than wanted.
 */
export const keepRows = (
  rendered: readonly number[],
  span: Span,
  wanted: Span,
  count: number,
): number[] => {
  const rows = Array.from({ length: span.end - span.start }, (_, index) => span.start + index)
  const distant = rendered.filter((row) => row < span.start || (row >= span.end && row < count))
  const room = Math.max(0, wanted.end - wanted.start - rows.length)
  return [...rows, ...distant.slice(0, room)].sort((one, other) => one - other)
}

/** The section of the history whose view counts are requested. */
type ViewsWindow = { start: number; size: number }

export const FIRST_WINDOW: ViewsWindow = { start: 0, size: 50 }

const REACH = 25
/** The window only moves by more rows than these, which saves requests. */
const TOLERANCE = 10

/** @param middle the index of the message in the middle of the screen */
export const moveWindow = (known: ViewsWindow, middle: number, count: number): ViewsWindow => {
  const before = Math.min(REACH, middle)
  const after = Math.min(REACH, count - middle - 1)
  const start = middle - before
  return Math.abs(start - known.start) > TOLERANCE ? { start, size: before + after } : known
}

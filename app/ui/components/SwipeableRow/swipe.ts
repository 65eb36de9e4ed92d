/** The row moves more slowly than the finger. */
export const FRICTION = 1.5
/** Minimum drag distance to open a side, or to close it again. */
const THRESHOLDS = { left: 30, right: 40 }
/** Adds the distance that the finger would move in this time (ms) at its current speed. */
const TOSS = 50

/**
 * The area in which a swipe may start while the row is closed: a strip at one edge, `width` wide.
 */
export type SwipeArea = { width?: number; left?: number; right?: number }

export const beginsInside = (
  { width, left, right }: SwipeArea = {},
  x: number,
  row: { left: number; right: number },
): boolean => {
  if (width === undefined) return true
  return left !== undefined && right === undefined
    ? x <= row.left - left + width
    : x >= row.right + (right ?? 0) - width
}

/** Mostly horizontal. Otherwise the user is scrolling the list. */
export const isSwipe = (dx: number, dy: number): boolean =>
  Math.abs(dx) > 8 && Math.abs(dx) > 1.5 * Math.abs(dy)

/** Keeps a side closed if it has no actions. */
export const limitDrag = (offset: number, left: boolean, right: boolean): number =>
  (offset > 0 && !left) || (offset < 0 && !right) ? 0 : offset

/**
 * Returns the final offset after the finger is lifted. `dx` and `vx` are its distance and speed.
 */
export const restingOffset = (
  startedAt: number,
  { dx, vx }: { dx: number; vx: number },
  /** The widths of the actions on both sides. */
  { left, right }: { left: number; right: number },
): number => {
  const moved = (dx + vx * TOSS) / FRICTION
  if (startedAt > 0) return moved > -THRESHOLDS.left ? left : 0
  if (startedAt < 0) return moved < THRESHOLDS.right ? -right : 0
  if (moved > THRESHOLDS.left) return left
  if (moved < -THRESHOLDS.right) return right && -right
  return 0
}

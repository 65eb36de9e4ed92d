/** The row moves less than the finger. */
export const FRICTION = 1.5
/** So far it has to be moved for its left or its right side to stay open, or to close again. */
const THRESHOLDS = { left: 30, right: 40 }
/** What a finger in motion adds to its way, in milliseconds. */
const TOSS = 50

/** Where a drag may begin while the row is closed: a strip of that width at one of its edges. */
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

/** Sideways enough not to be meant for the list. */
export const isSwipe = (dx: number, dy: number): boolean =>
  Math.abs(dx) > 8 && Math.abs(dx) > 1.5 * Math.abs(dy)

/** A side without actions doesn't open. */
export const limitDrag = (offset: number, left: boolean, right: boolean): number =>
  (offset > 0 && !left) || (offset < 0 && !right) ? 0 : offset

/** Where the row comes to rest when the finger leaves it. `dx` and `vx` are the finger's. */
export const restingOffset = (
  startedAt: number,
  { dx, vx }: { dx: number; vx: number },
  /** Widths of what lies behind the two sides. */
  { left, right }: { left: number; right: number },
): number => {
  const moved = (dx + vx * TOSS) / FRICTION
  if (startedAt > 0) return moved > -THRESHOLDS.left ? left : 0
  if (startedAt < 0) return moved < THRESHOLDS.right ? -right : 0
  if (moved > THRESHOLDS.left) return left
  if (moved < -THRESHOLDS.right) return right && -right
  return 0
}

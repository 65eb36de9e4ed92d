export type Point = { left: number; top: number }
export type Size = { width: number; height: number }

/**
 * Moves a popup as little as possible to fit on the screen. If it is too large, its start is
 * visible.
 */
export const keepOnScreen = (
  { left, top }: Point,
  popup: Size,
  screen: Size,
  margin: Point,
): Point => ({
  left: Math.max(margin.left, Math.min(left, screen.width - popup.width - margin.left)),
  top: Math.max(margin.top, Math.min(top, screen.height - popup.height - margin.top)),
})

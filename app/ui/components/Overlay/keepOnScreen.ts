export type Point = { left: number; top: number }
export type Size = { width: number; height: number }

/** The place nearest to the wanted one at which all of a popup is in sight, or else its start. */
export const keepOnScreen = (
  { left, top }: Point,
  popup: Size,
  screen: Size,
  margin: Point,
): Point => ({
  left: Math.max(margin.left, Math.min(left, screen.width - popup.width - margin.left)),
  top: Math.max(margin.top, Math.min(top, screen.height - popup.height - margin.top)),
})

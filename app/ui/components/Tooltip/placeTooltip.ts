import type { Point, Size } from "../placing/keepOnScreen"

export type TooltipOffset = { left?: number; top?: number; bottom?: number }

/** Places the popup below the anchor if there is enough space, otherwise above. */
export const placeTooltip = (
  anchor: Point & Size,
  popup: Size,
  windowHeight: number,
  { left = 0, top = 0, bottom = 0 }: TooltipOffset = {},
): Point & { isBelow: boolean } => {
  const anchorEnd = anchor.top + anchor.height
  const isBelow = anchorEnd + popup.height + ROOM_BELOW < windowHeight
  return {
    left: anchor.left + left,
    top: isBelow ? anchorEnd + bottom : anchor.top - popup.height + top,
    isBelow,
  }
}

const ROOM_BELOW = 48

export type TabPlace = { pageX: number; pageY: number; width: number; height: number }

/** Centres the menu below its tab, but keeps it away from the edges of the screen. */
export const placeMenu = (
  { pageX, pageY, width, height }: TabPlace = UNKNOWN,
  menuWidth: number,
  screenWidth: number,
): { top: number; left: number } | { top: number; right: number } => {
  const top = pageY + height + 1
  const left = pageX - (menuWidth - width) / 2
  return left + menuWidth + MARGIN < screenWidth
    ? { top, left: Math.max(left, MARGIN) }
    : { top, right: MARGIN }
}

const MARGIN = 24
const UNKNOWN: TabPlace = { pageX: 0, pageY: 0, width: 0, height: 0 }

/** Of the highest panel: so much of it has to be drawn to open or close it. */
const THRESHOLD = 0.6

export type Drag = {
  /** Distances of the finger from the top of the window. */
  start: number
  y: number
  isExpanded: boolean
  /** Heights of the collapsed and of the expanded panel. */
  lowest: number
  highest: number
}

/** How high the finger has drawn the panel; not limited. */
export const getDraggedHeight = ({ start, y, isExpanded, lowest, highest }: Drag): number =>
  isExpanded ? highest - (y - start) : lowest + (start - y)

/** Whether the panel is open once the finger has left it. */
export const opensAfter = (drag: Drag): boolean => {
  const height = getDraggedHeight(drag)
  const { highest, isExpanded } = drag
  return isExpanded ? height >= highest * THRESHOLD : height > highest - highest * THRESHOLD
}

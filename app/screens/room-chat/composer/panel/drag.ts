/** The panel opens or closes when it is dragged over this fraction of its maximum height. */
const THRESHOLD = 0.6

export type Drag = {
  /** Where the drag began, and where the finger is now. Both count from the top of the window. */
  start: number
  y: number
  isExpanded: boolean
  /** Heights of the collapsed and of the expanded panel. */
  lowest: number
  highest: number
}

/** The height that follows the finger. It can exceed the limits of the panel. */
export const getDraggedHeight = ({ start, y, isExpanded, lowest, highest }: Drag): number =>
  isExpanded ? highest - (y - start) : lowest + (start - y)

/** Returns whether the panel expands when the finger is lifted. */
export const opensAfter = (drag: Drag): boolean => {
  const height = getDraggedHeight(drag)
  const { highest, isExpanded } = drag
  return isExpanded ? height >= highest * THRESHOLD : height > highest - highest * THRESHOLD
}

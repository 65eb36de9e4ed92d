import { SCALE } from "@/foundation"

/**
 * Returns the size of a picture in the top bar. It grows with the user's text size up to `largest`
 * points, to leave space for the title.
 */
export const sizeInBar = (size: number, largest = 28): number => Math.min(size, largest / SCALE)

/** Like `sizeInBar`, for text. It grows up to `largest` percent of the screen width. */
export const fontSizeInBar = (size: number, largest = 6) =>
  `min(${size * SCALE}px, ${largest}vw)` as const

import { SCALE } from "@/foundation"

/**
 * The size of a picture in the bar at the top of a screen. It grows with the user's text size only up
 * to `largest` points: beside large letters the title needs the room more.
 */
export const sizeInBar = (size: number, largest = 28): number => Math.min(size, largest / SCALE)

/** The same for a text, which grows to `largest` percent of the screen's width. */
export const fontSizeInBar = (size: number, largest = 6) =>
  `min(${size * SCALE}px, ${largest}vw)` as const

import { SCALE } from "@/foundation"

/**
 * The size of a picture in the bar at the top of a screen. It grows with the user's text size only up
 * to `largest` points: beside large letters the title needs the room more.
 */
export const sizeInBar = (size: number, largest = 28): number => Math.min(size, largest / SCALE)

/** The same for a text, which grows with the width of the screen where letters are large. */
export const fontSizeInBar = (size: number) => `min(${size * SCALE}px, ${size / 3}vw)` as const

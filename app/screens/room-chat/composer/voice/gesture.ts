import { twoDigits } from "@/foundation"
import type { Way } from "@/platform/gestures"

/** The height of the column above the button before the finger moves. */
export const TOP_POSITION = 160

/** How the button looks while the finger moves, and what the movement leads to. */
type Hold = {
  /** How far the button has moved. It only follows the finger to the left and upwards. */
  x: number
  y: number
  scale: number
  columnHeight: number
  /** Lifting the finger now would lock the recording. */
  isSlideLock: boolean
  /** Lifting the finger now would cancel the recording. */
  isShowRemoveIcon: boolean
  /** Set if the finger has moved so far that the gesture ends before it is lifted. */
  outcome?: "lock" | "cancel"
}

export const followFinger = ({ dx, dy }: Way): Hold => {
  const left = Math.max(0, -dx)
  const up = Math.max(0, -dy)
  return {
    x: -left,
    y: -up,
    scale: Math.max(0.8, 1.5 - (left / 300 + up / 80)),
    columnHeight: TOP_POSITION - up,
    isSlideLock: up > 40,
    isShowRemoveIcon: left > 100,
    outcome: left > 200 ? "cancel" : up > 60 ? "lock" : undefined,
  }
}

/**
 * Decides what happens when the finger is lifted. Here, all directions count, not only left and up.
 */
export const letGo = ({ dx, dy }: Way): "finish" | "lock" | "cancel" => {
  const [x, y] = [Math.abs(dx), Math.abs(dy)]
  if (y <= 40 && x <= 100) return "finish"
  return y > 40 && x <= 200 ? "lock" : "cancel"
}

/** Decides what happens while the hint of a locked recording is dragged. */
export const slideHint = ({
  dx,
}: Way): { x: number; isShowRemoveIcon: boolean; isCancelled: boolean } => ({
  x: Math.min(0, dx),
  isShowRemoveIcon: Math.abs(dx) > 100,
  isCancelled: Math.abs(dx) > 200,
})

/** In milliseconds. Shorter recordings are accidental and aren't sent. */
const LEAST_DURATION = 500
export const isLongEnough = (elapsed: number): boolean => elapsed > LEAST_DURATION

/** Formats milliseconds, for example as "01:07,45". */
export const formatElapsed = (elapsed: number): string => {
  const [minutes, seconds, hundredths] = [
    elapsed / 60_000,
    (elapsed / 1000) % 60,
    (elapsed / 10) % 100,
  ].map((part) => twoDigits(Math.floor(part)))
  return `${minutes}:${seconds},${hundredths}`
}

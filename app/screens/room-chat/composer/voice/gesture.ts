import type { Way } from "@/platform/gestures"

/** Height of the column above the button, with the finger at rest. */
export const TOP_POSITION = 160

/** What the viewer sees of a finger that holds the microphone, and what its way leads to. */
export type Hold = {
  /** How far the button follows: to the left and upwards only. */
  x: number
  y: number
  scale: number
  columnHeight: number
  /** Letting go would lock the recording, or drop it. */
  isSlideLock: boolean
  isShowRemoveIcon: boolean
  /** Happens at once; what the finger still does counts for nothing. */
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

/** Distances count in either direction here. */
export const letGo = ({ dx, dy }: Way): "finish" | "lock" | "cancel" => {
  const [x, y] = [Math.abs(dx), Math.abs(dy)]
  if (y <= 40 && x <= 100) return "finish"
  return y > 40 && x <= 200 ? "lock" : "cancel"
}

/** What drawing the hint of a locked recording aside leads to. */
export const slideHint = ({
  dx,
}: Way): { x: number; isShowRemoveIcon: boolean; isCancelled: boolean } => ({
  x: Math.min(0, dx),
  isShowRemoveIcon: Math.abs(dx) > 100,
  isCancelled: Math.abs(dx) > 200,
})

/** Shorter recordings are slips of the finger. */
const LEAST_DURATION = 500
export const isLongEnough = (elapsed: number): boolean => elapsed > LEAST_DURATION

/** "01:07,45" */
export const formatElapsed = (elapsed: number): string => {
  const [minutes, seconds, hundredths] = [
    elapsed / 60_000,
    (elapsed / 1000) % 60,
    (elapsed / 10) % 100,
  ].map((part) => String(Math.floor(part)).padStart(2, "0"))
  return `${minutes}:${seconds},${hundredths}`
}

/*
 * Holds the frames that the voice components pass to `AnimatedView`, which sets duration, delay
 * and repetition. `at` places a frame between the first and the last one, as a fraction of the
 * whole. The endless animations run in alternating directions, so their first and last frames may
 * differ without a jump.
 */
import type { Frame } from "@/platform/animations"

export const iconButton: readonly Frame[] = [
  { scale: 1 },
  { at: 0.3, scale: 1.03 },
  { at: 0.6, scale: 0.96 },
  { at: 0.8, scale: 0.98 },
  { scale: 0.97 },
]

export const lockAnimation: readonly Frame[] = [
  { scale: 1, translateY: 2 },
  { at: 0.3, scale: 1.05 },
  { at: 0.6, scale: 0.9 },
  { at: 0.8, scale: 0.92 },
  { scale: 0.9, translateY: -2 },
]

export const arrowAnimation: readonly Frame[] = [
  { scale: 0.8, translateY: 4 },
  { scale: 1, translateY: -4 },
]

/**
 * Comes from 100 below, overshoots by 25 and settles.
 */
export const bounceInUp: readonly Frame[] = [
  { opacity: 0, translateY: 100 },
  { at: 0.6, opacity: 1, translateY: -25 },
  { at: 0.75, translateY: -10 },
  { at: 0.9, translateY: -5 },
  { opacity: 1, translateY: 0 },
]

export const shake: readonly Frame[] = [
  { translateX: -2 },
  { at: 0.2, translateX: 2 },
  { at: 0.5, translateX: -2 },
  { at: 0.6, translateX: 2 },
  { at: 0.8, translateX: -2 },
  { translateX: 0 },
]

export const swing: readonly Frame[] = [{ rotate: -12 }, { rotate: 12 }]

/**
 * Each swing is smaller than the one before, and the last frame returns to rest, since this runs
 * once.
 */
export const wobble: readonly Frame[] = [
  { translateX: 0, rotate: 0 },
  { at: 0.15, translateX: -8, rotate: -10 },
  { at: 0.35, translateX: 6, rotate: 8 },
  { at: 0.55, translateX: -4, rotate: -5 },
  { at: 0.75, translateX: 2, rotate: 3 },
  { translateX: 0, rotate: 0 },
]

export const fadeInRight: readonly Frame[] = [
  { opacity: 0, translateX: 60 },
  { opacity: 1, translateX: 0 },
]

export const fadeInLeft: readonly Frame[] = [
  { opacity: 0, translateX: -20 },
  { opacity: 1, translateX: 0 },
]

import type { View } from "react-native"

/** A moment of an animation. Between moments, each property goes on from the last that names it. */
export type Frame = {
  /** Part of the duration, from 0 to 1. Without it, frames follow one another evenly. */
  at?: number
  opacity?: number
  scale?: number
  translateX?: number
  translateY?: number
  /** Degrees, clockwise. */
  rotate?: number
  zIndex?: number
  height?: number
  maxHeight?: number
  left?: number | string
}

const EASINGS = {
  linear: "linear",
  ease: "ease",
  "ease-in": "ease-in",
  "ease-out": "ease-out",
  "ease-in-out": "ease-in-out",
  "ease-in-out-quad": "cubic-bezier(0.455, 0.03, 0.515, 0.955)",
  "ease-in-out-quart": "cubic-bezier(0.77, 0, 0.175, 1)",
  "ease-in-out-quint": "cubic-bezier(0.86, 0, 0.07, 1)",
  /** Fast at first, then gliding into its place, as a spring that doesn't swing. */
  spring: "cubic-bezier(0.2, 0.8, 0.2, 1)",
}
export type Easing = keyof typeof EASINGS

export type AnimationOptions = {
  /** Milliseconds. */
  duration: number
  delay?: number
  easing?: Easing
  /** How often it runs; endless ones rest where people want less motion. */
  iterations?: number
  /** "alternate": every other time it runs backwards. */
  direction?: "normal" | "alternate"
  /** Called when it has run to its end. */
  onEnd?: () => void
}

/**
 * Animates a view and leaves it as the last frame says, until the returned function is called. What
 * runs on the same view already is taken over from where it stands. While wholly transparent, the
 * view can be neither pressed nor reached by keyboard.
 */
export const runAnimation = (
  view: View,
  frames: readonly Frame[],
  { duration, delay = 0, easing = "ease", iterations = 1, direction, onEnd }: AnimationOptions,
): (() => void) => {
  const element = view as unknown as HTMLElement
  const keyframes = frames.map(toKeyframe)
  // At rest a view is as visible as what it stands in, such as a screen that another covers.
  const rest = keyframes.at(-1)
  if (rest?.visibility === "visible") delete rest.visibility
  const previous = running.get(element)
  if (previous?.playState === "running" && keyframes[0]) {
    const shown = getComputedStyle(element)
    for (const name of Object.keys(keyframes[0])) {
      if (CONTINUED.has(name)) keyframes[0][name] = shown.getPropertyValue(name)
    }
  }
  previous?.cancel()

  const isCalm = isMotionReduced()
  if (isCalm && iterations === Number.POSITIVE_INFINITY) return () => {}
  const animation = element.animate(keyframes, {
    duration: isCalm ? 1 : duration,
    delay,
    easing: EASINGS[easing],
    iterations,
    direction,
    fill: "both",
  })
  running.set(element, animation)
  animation.onfinish = () => onEnd?.()
  return () => animation.cancel()
}

/** The user wants nothing to move by itself. */
export const isMotionReduced = (): boolean => matchMedia("(prefers-reduced-motion: reduce)").matches

const running = new WeakMap<HTMLElement, Animation>()

/** What an interrupted animation hands on to the next. */
const CONTINUED = new Set(["opacity", "scale", "translate"])

const toKeyframe = ({
  at,
  opacity,
  scale,
  translateX,
  translateY,
  rotate,
  zIndex,
  height,
  maxHeight,
  left,
}: Frame): Keyframe => {
  const keyframe: Keyframe = {}
  if (at !== undefined) keyframe.offset = at
  if (opacity !== undefined) {
    keyframe.opacity = opacity
    keyframe.visibility = opacity === 0 ? "hidden" : "visible"
  }
  if (scale !== undefined) keyframe.scale = scale
  if (translateX !== undefined || translateY !== undefined) {
    keyframe.translate = `${translateX ?? 0}px ${translateY ?? 0}px`
  }
  if (rotate !== undefined) keyframe.rotate = `${rotate}deg`
  if (zIndex !== undefined) keyframe.zIndex = zIndex
  if (height !== undefined) keyframe.height = `${height}px`
  if (maxHeight !== undefined) keyframe.maxHeight = `${maxHeight}px`
  if (left !== undefined) keyframe.left = typeof left === "number" ? `${left}px` : left
  return keyframe
}

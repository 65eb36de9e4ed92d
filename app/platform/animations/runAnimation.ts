import type { View } from "react-native"

/** A keyframe. Properties that it leaves out are interpolated between the frames that set them. */
export type Frame = {
  /** Part of the duration, from 0 to 1. When not set, the frames are spaced evenly. */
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
  /** Starts fast and slows down into its place, like a spring without overshoot. */
  spring: "cubic-bezier(0.2, 0.8, 0.2, 1)",
}
export type Easing = keyof typeof EASINGS

export type AnimationOptions = {
  /** Milliseconds. */
  duration: number
  delay?: number
  easing?: Easing
  /** Infinite animations don't run for users who prefer reduced motion. */
  iterations?: number
  /** "alternate": every second iteration runs backwards. */
  direction?: "normal" | "alternate"
  /** Called when the animation has finished, not when it is cancelled. */
  onEnd?: () => void
}

/**
 * Animates a view, which keeps the state of the last frame until the returned function is called. A
 * running animation of the same view is replaced and continues from its current state. While fully
 * transparent, the view can't be pressed or focused.
 */
export const runAnimation = (
  view: View,
  frames: readonly Frame[],
  { duration, delay = 0, easing = "ease", iterations = 1, direction, onEnd }: AnimationOptions,
): (() => void) => {
  const element = view as unknown as HTMLElement
  const keyframes = frames.map(toKeyframe)
  const previous = running.get(element)
  if (previous?.isRunning() && keyframes[0]) {
    const shown = getComputedStyle(element)
    for (const name of Object.keys(keyframes[0])) {
      if (CONTINUED.has(name)) keyframes[0][name] = shown.getPropertyValue(name)
    }
  }
  previous?.cancel()

  const isCalm = isMotionReduced()
  if (isCalm && iterations === Number.POSITIVE_INFINITY) return () => {}
  const timing: KeyframeAnimationOptions = {
    duration: isCalm ? 1 : duration,
    delay,
    easing: EASINGS[easing],
    iterations,
    direction,
    fill: "both",
  }
  const animation = element.animate(keyframes, timing)
  const isTransparent = frames.some(({ opacity }) => opacity === 0)
  const hiding = isTransparent ? element.animate(frames.map(toVisibility), timing) : undefined
  const cancel = () => {
    animation.cancel()
    hiding?.cancel()
  }
  running.set(element, { isRunning: () => animation.playState === "running", cancel })
  animation.onfinish = () => {
    // A view that stays explicitly visible would show through when its screen is hidden.
    if (frames.at(-1)?.opacity !== 0) hiding?.cancel()
    onEnd?.()
  }
  return cancel
}

/** The user's system setting for reduced motion. */
export const isMotionReduced = (): boolean => matchMedia("(prefers-reduced-motion: reduce)").matches

const running = new WeakMap<HTMLElement, { isRunning: () => boolean; cancel: () => void }>()

/** Properties that a new animation continues from the state of the interrupted one. */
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
  if (opacity !== undefined) keyframe.opacity = opacity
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

const toVisibility = ({ at, opacity }: Frame): Keyframe => ({
  ...(at !== undefined && { offset: at }),
  ...(opacity !== undefined && { visibility: opacity === 0 ? "hidden" : "visible" }),
})

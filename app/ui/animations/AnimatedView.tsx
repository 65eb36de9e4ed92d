import { type Ref, useImperativeHandle, useLayoutEffect, useRef } from "react"
import { View, type ViewProps } from "react-native"
import { type Easing, type Frame, runAnimation } from "@/platform/animations"
import { useLatest } from "../hooks"
import { type AnimationName, animations } from "./animations"

/** A view that plays its `animation` when it is mounted and whenever the prop changes. */
export const AnimatedView = ({
  animation,
  duration = 1000,
  delay,
  easing,
  iterationCount = 1,
  direction,
  onAnimationEnd,
  ref,
  ...rest
}: AnimatedViewProps) => {
  const view = useRef<View>(null)
  useImperativeHandle(ref, () => view.current!, [])
  const cancel = useRef<() => void>(undefined)
  const latest = useLatest({
    duration,
    delay,
    easing,
    direction,
    iterations: iterationCount === "infinite" ? Number.POSITIVE_INFINITY : iterationCount,
    onEnd: onAnimationEnd,
  })

  useLayoutEffect(() => {
    if (!animation || !view.current) return
    const frames = typeof animation === "string" ? animations[animation] : animation
    cancel.current = runAnimation(view.current, frames, {
      ...latest.current,
      onEnd: () => latest.current.onEnd?.(),
    })
  }, [animation, latest])
  useLayoutEffect(() => () => cancel.current?.(), [])

  return <View ref={view} {...rest} />
}

export type AnimatedViewProps = ViewProps & {
  /** A name, or an array of frames. The animation restarts when the array's identity changes. */
  animation?: AnimationName | readonly Frame[]
  /** In milliseconds. */
  duration?: number
  delay?: number
  easing?: Easing
  iterationCount?: number | "infinite"
  direction?: "normal" | "alternate"
  onAnimationEnd?: () => void
  ref?: Ref<View>
}

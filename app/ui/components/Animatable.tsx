import { useEffect, useRef } from "react"
import { AnimatedView, type AnimatedViewProps } from "../animations"
import type { Style } from "../theme"

/** Milliseconds after which a view counts as shown. */
const FIRST_DRAWING = 40

/**
 * What is hidden when its screen opens must not be seen leaving. So the animation that a view is
 * mounted with runs at once and out of sight, unless `firstAnimation` is set; the next one plays.
 */
const View = ({ firstAnimation = false, style, delay, duration, ...rest }: AnimatableViewProps) => {
  const isSkipping = useRef(!firstAnimation)
  useEffect(() => {
    const timer = setTimeout(() => {
      isSkipping.current = false
    }, FIRST_DRAWING)
    return () => clearTimeout(timer)
  }, [])
  return isSkipping.current ? (
    <AnimatedView {...rest} delay={0} duration={1} style={[style, PARKED]} />
  ) : (
    <AnimatedView {...rest} delay={delay} duration={duration} style={style} />
  )
}

export const Animatable = { View }

export type AnimatableViewProps = AnimatedViewProps & { firstAnimation?: boolean }

const PARKED = {
  position: "absolute",
  top: -9999,
  left: -9999,
  opacity: 0,
  height: 0,
  margin: 0,
  zIndex: -9999,
} as const satisfies Style

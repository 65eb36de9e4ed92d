import { useEffect, useRef } from "react"
import { AnimatedView, type AnimatedViewProps } from "../animations"
import type { Style } from "../theme"

/** Time in ms after which the next animation is played visibly. */
const FIRST_DRAWING = 40

/**
 * An animated view. The animation that it is mounted with is invisible, unless `firstAnimation` is
 * set. Otherwise, a panel that is closed from the start would be seen closing when its screen opens.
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

import { type PropsWithChildren, useState } from "react"
import { AnimatedView } from "./AnimatedView"

/**
 * A row of a list whose first rows fade in one after the other. Rows that the user scrolls to are
 * visible at once.
 */
export const EnteringRow = ({ index, pause, isOpening, children }: EnteringRowProps) => {
  const [enters] = useState(isOpening)
  return (
    <AnimatedView animation={enters ? "fadeInUp" : undefined} duration={800} delay={pause * index}>
      {children}
    </AnimatedView>
  )
}

type EnteringRowProps = PropsWithChildren<{
  /** The place in the list. */
  index: number
  /** In ms, between two rows. */
  pause: number
  /** The same for all rows. The list gets it with `useState(followOpening)`. */
  isOpening: () => boolean
}>

/** Returns a function that tells whether the list has shown its first row just now. */
export const followOpening = (): (() => boolean) => {
  let openedAt: number | undefined
  return () => {
    openedAt ??= performance.now()
    return performance.now() - openedAt < OPENING
  }
}

/** In ms. */
const OPENING = 1000

import { type ReactNode, useEffect, useState } from "react"
import { AnimatedView } from "./AnimatedView"

/**
 * Lets a row of a list fade in after those above it. The list mounts the row again when the user
 * scrolls back to it. Then it is visible at once.
 */
export const EnteringRow = ({ id, index, seenIds, pause, children }: EnteringRowProps) => {
  const [isNew] = useState(() => !seenIds.has(id))
  useEffect(() => void seenIds.add(id), [seenIds, id])
  return (
    <AnimatedView
      animation={isNew ? "fadeInUp" : undefined}
      duration={800}
      delay={pause * (index % 20)}
    >
      {children}
    </AnimatedView>
  )
}

type EnteringRowProps = {
  id: string
  /** The place in the list. */
  index: number
  /** The ids of the rows that were visible before. Each row adds its own. */
  seenIds: Set<string>
  /** The time between the starts of two rows, in ms. */
  pause: number
  children: ReactNode
}

import { Fragment, type PropsWithChildren, useEffect, useState } from "react"
import { StyleSheet } from "react-native"
import { useLocale } from "@/data/hooks"
import { noop } from "@/foundation"
import type { Frame } from "@/platform/animations"
import { interceptBack, Navigation } from "@/platform/navigation"
import { type StyleBlocks, useStyles } from "@/ui"
import { AnimatedView } from "@/ui/animations"

/** An open screen. The browser's back closes it, unless it is the first. */
export const Card = ({ isFirst, isCovered, entrance, holdsBack, children }: CardProps) => {
  const [styles] = useStyles([blocks])
  const [enters] = useState(entrance)
  useEffect(() => {
    if (holdsBack) return interceptBack(noop)
    if (!isFirst) return interceptBack(() => void Navigation.back())
  }, [isFirst, holdsBack])
  return (
    <AnimatedView
      animation={enters && ENTRANCES[enters]}
      duration={DURATION}
      easing="spring"
      style={[styles.card, isCovered && styles.covered]}
    >
      {/* Drawn anew in a new language, whatever was kept from the drawings before. */}
      <Fragment key={useLocale()}>{children}</Fragment>
    </AnimatedView>
  )
}

type CardProps = PropsWithChildren<{
  isFirst: boolean
  isCovered: boolean
  /** Where it comes from; it is there at once without. */
  entrance?: keyof typeof ENTRANCES
  /** The screen can't be left by the browser's back. */
  holdsBack: boolean
}>

const DURATION = 220

// Never wholly hidden, or a field that has the focus from the start would lose it.
const ENTRANCES = {
  side: [
    { translateX: 60, opacity: 0.01 },
    { translateX: 0, opacity: 1 },
  ],
  below: [
    { translateY: 120, opacity: 0.01 },
    { translateY: 0, opacity: 1 },
  ],
} satisfies Record<string, readonly Frame[]>

const blocks = {
  card: { ...StyleSheet.absoluteFill, backgroundColor: "#fff", overflow: "hidden" },
  // Seen until the screen above has come to rest. It keeps its size and place in its lists.
  covered: {
    visibility: "hidden",
    transitionProperty: "visibility",
    transitionDuration: `${DURATION}ms`,
  },
} satisfies StyleBlocks

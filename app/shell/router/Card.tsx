import { Fragment, type PropsWithChildren, useEffect, useState } from "react"
import { StyleSheet } from "react-native"
import { noop } from "@/foundation"
import type { Frame } from "@/platform/animations"
import { interceptBack, Navigation, useKeyboardFocus } from "@/platform/navigation"
import { findWork } from "@/platform/updates"
import { AnimatedView, type StyleBlocks, useStyles } from "@/ui"
import { useLocale } from "@/ui/hooks"

/** An open screen. The browser's back button closes it, unless it is the first one. */
export const Card = (props: CardProps) => {
  const { screen, look, isFirst, isCovered, entrance, holdsBack, fillsWindow, children } = props
  const [styles] = useStyles([blocks])
  const [enters] = useState(entrance)
  const [hasAppeared, setHasAppeared] = useState(false)
  if (!hasAppeared && look !== "waiting") setHasAppeared(true)
  const isClosed = look === "closed"
  useEffect(() => {
    if (isClosed) return
    if (holdsBack) return interceptBack(noop, "screen", screen)
    if (!isFirst) return interceptBack(() => void Navigation.back(), "screen", screen)
  }, [isFirst, isClosed, holdsBack, screen])
  const view = useKeyboardFocus(isCovered, DURATION)
  return (
    <AnimatedView
      ref={view}
      role="main"
      // Only scripts can focus the screen as a whole.
      tabIndex={-1}
      animation={hasAppeared && enters ? ENTRANCES[enters] : undefined}
      duration={DURATION}
      easing="spring"
      style={[styles.card, fillsWindow && WINDOW, look !== "shown" && styles[look]]}
      {...(look === "covered" && covered)}
    >
      <Fragment key={useScreenLanguage(screen)}>{children}</Fragment>
    </AnimatedView>
  )
}

/**
 * A new language remounts the screen, because memoised content keeps its texts. So no component has to
 * follow the language. A screen with unsaved work would lose it, and is only rendered again.
 */
const useScreenLanguage = (screen: string): string => {
  const locale = useLocale()
  const [shown, setShown] = useState(locale)
  if (locale === shown || findWork(screen)) return shown
  setShown(locale)
  return locale
}

type CardProps = PropsWithChildren<{
  /** The key of the screen. */
  screen: string
  isFirst: boolean
  isCovered: boolean
  /**
   * While the screens above are being closed, a covered screen is already shown. A new screen waits
   * for its code before it appears.
   */
  look: "shown" | "covered" | "closed" | "waiting"
  /** The direction of the entrance animation. Without it, the screen appears at once. */
  entrance?: keyof typeof ENTRANCES
  fillsWindow?: boolean
  /** The browser's back button can't close the screen. */
  holdsBack: boolean
}>

const DURATION = 220

// The opacity starts above 0. Otherwise, a field with `autoFocus` would lose the focus.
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

const WINDOW = { position: "fixed" } as object

/** For theme/page.css. React Native's types don't include `dataSet`. */
const covered = { dataSet: { covered: true } }

const blocks = {
  card: { ...StyleSheet.absoluteFill, backgroundColor: "#fff", overflow: "hidden" },
  // The transition keeps the screen visible until the one above has arrived. Hiding it this way
  // keeps its size and its scroll positions.
  covered: {
    visibility: "hidden",
    transitionProperty: "visibility",
    transitionDuration: `${DURATION}ms`,
  },
  // Moving the screen away takes the browser less time than hiding everything in it.
  closed: { transform: [{ translateX: -10_000 }] },
  // The screen is still invisible. It takes the touches, so that a second tap doesn't open it again, but
  // its buttons can't be pressed yet.
  waiting: { opacity: 0, pointerEvents: "box-only" },
} satisfies StyleBlocks

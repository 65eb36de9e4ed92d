import {
  memo,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react"
import { flushSync } from "react-dom"
import type { Message } from "@/data/protocol"
import { getThemeValue } from "@/foundation"
import { isMotionReduced } from "@/platform/animations"
import { useDebouncedCallback, useLatest } from "@/ui/hooks"
import { ScrollPlace, SPACE } from "./ScrollPlace"
import {
  chooseMotion,
  chooseRows,
  countSkipped,
  FOLLOWING,
  findPlace,
  findRow,
  type History,
  isBlank,
  locate,
  type Motion,
  type MotionEvent,
  type Section,
} from "./section"

/**
 * Shows a history with the newest message at the bottom, and opens there. A list at its end scrolls
 * to new messages. Anywhere else, the visible messages keep their position, whatever is inserted,
 * changed or deleted around them.
 *
 * Only the messages around the screen are rendered. Before each paint, `keepPlace` puts them where
 * the user expects them, and `extend` renders more if they don't fill the screen.
 */
export const HistoryList = <Shared,>(props: HistoryListProps<Shared>) => {
  const { messages, startAt, shared, renderMessage, isPaused = false, ref } = props
  const [section, setSection] = useState<Section>({ anchor: startAt ?? messages[0], ...FIRST })
  const { start, end } = locate(messages, section)
  const rows = useMemo(() => messages.slice(start, end).reverse(), [messages, start, end])
  const others = { hasOlder: end < messages.length, hasNewer: start > 0 }
  const latest = useLatest({ messages, section, start, end, rows, others, isPaused })
  const screen = useRef<HTMLDivElement>(null)
  const content = useRef<HTMLDivElement>(null)
  const [place] = useState(() => new ScrollPlace())
  const motion = useRef<Motion>(startAt ? { name: "opening", message: startAt } : FOLLOWING)
  const finger = useRef({ isTouching: false, isGoingDown: false })
  const isFollowing = () => motion.current.name === "following"
  // Don't shift rows during a touch: the tap would hit the wrong row.
  const followsNewest = () => isFollowing() && !finger.current.isTouching && !isPaused
  const renderNewest = () =>
    setSection({ anchor: messages[0], newer: 0, older: Math.min(end - start, MOST) })
  // Rendering the new messages at once saves a render without them.
  if (others.hasNewer && followsNewest()) renderNewest()

  /**
   * Replaces the rows by those around the message, which then appears in the middle of the screen.
   * Without a message, shows the end of the list.
   */
  const open = (message?: Message) => {
    if (motion.current.name === "gliding") place.stopScroll()
    motion.current = message ? { name: "opening", message } : FOLLOWING
    setSection({ anchor: message ?? latest.current.messages[0], ...FIRST })
  }

  /** Renders the next rows, and removes those that are far from the screen. */
  const extend = () => {
    const { messages, section, start, end, rows, others } = latest.current
    const { name, message } = motion.current
    if (name === "gliding" || !rows.length || !place.height) return
    const { edges } = place
    const skipped = countSkipped(edges, place.height)
    if (skipped) {
      const index = skipped > 0 ? end - 1 + skipped : start + skipped
      return open(messages[Math.min(Math.max(0, index), messages.length - 1)])
    }
    const { isGoingDown } = finger.current
    const chosen = chooseRows(edges, place.height, { ...others, isGoingDown })
    if (!chosen) return
    const opened = message ? findPlace(rows, message) : -1
    const index = opened < 0 ? findRow(edges, place.height / 2) : opened
    const next = {
      anchor: message ?? rows[index],
      older: index - chosen.first,
      newer: chosen.last - index,
    }
    // Unless the list is about to open at another message.
    setSection((known) => (known === section ? next : known))
  }

  const readDistance = () =>
    latest.current.others.hasNewer ? Number.POSITIVE_INFINITY : place.distanceFromEnd
  const isAtEnd = () => readDistance() <= AT_END * place.height

  const updateMotion = (event: MotionEvent) => {
    motion.current = chooseMotion(motion.current, event, isAtEnd())
  }
  const hasBlank = () => isBlank(place.edges, place.height, latest.current.others)

  /** Runs after each change of the rows, before it is painted. */
  const keepPlace = () => {
    // The screen is hidden.
    if (!place.height) return
    const { section, rows, others } = latest.current
    const { name, message } = motion.current
    // Until the rows around the message are rendered, the others stay where they are.
    const isOpening = name === "opening" && message === section.anchor
    // What the user opens below the list, such as a quote, mustn't cover the newest message.
    const isCovered = isFollowing() && place.isLower
    if (isOpening) place.centre(findPlace(rows, message), others.hasOlder)
    else if (!followsNewest() && !isCovered) place.restore(others.hasOlder)
    else if (others.hasNewer) return renderNewest()
    else place.showEnd(others.hasOlder)

    place.measure()
    if (hasBlank()) extend()
    else updateMotion(isOpening ? "arrived" : "changed")
    if (name !== "gliding") return
    // Messages that arrive on the way can push the other one out of the rendered rows.
    if (message && findPlace(rows, message) < 0) return open(message)
    // Again after each change of the rows, because that can end a smooth scroll.
    glideOn("smooth")
    // There is no scroll event if the list is in its place already.
    settle()
  }
  const glideOn = (behavior: "smooth" | "instant") => {
    const { message } = motion.current
    if (message) place.scrollTo(findPlace(latest.current.rows, message), behavior)
    else place.scrollToEnd(behavior)
  }
  useLayoutEffect(() => {
    place.attach(screen.current!, content.current!)
    keepPlace()
  })
  // Renders the rows around the screen in several frames, so that the user can scroll meanwhile.
  useEffect(() => {
    const frame = requestAnimationFrame(extend)
    return () => cancelAnimationFrame(frame)
  })
  const latestKeepPlace = useLatest(keepPlace)
  useEffect(() => {
    const observer = new ResizeObserver(() => latestKeepPlace.current())
    observer.observe(screen.current!)
    observer.observe(content.current!)
    return () => observer.disconnect()
  }, [latestKeepPlace])

  const isGlidingToEnd = () => motion.current.name === "gliding" && !motion.current.message
  const stopGliding = () => {
    if (motion.current.name === "gliding") updateMotion("arrived")
  }

  const settle = useDebouncedCallback(() => {
    // On a slow phone, a smooth scroll can end too early.
    if (motion.current.name === "gliding") glideOn("instant")
    stopGliding()
    props.onScroll?.(readDistance())
    props.onRest?.(latest.current.end - 1 - findRow(place.edges, place.height / 2))
    extend()
  }, SETTLING)
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs after each change of the rows
  useEffect(settle, [rows, settle])
  const release = useDebouncedCallback(() => {
    finger.current.isTouching = false
    keepPlace()
  }, SETTLING)

  const scroll = () => {
    // Otherwise this would look as if the user had scrolled.
    if (place.isCutOff) keepPlace()
    const by = place.takeScroll()
    if (by) finger.current.isGoingDown = by > 0
    updateMotion(by < 0 ? "scrolledUp" : "changed")
    if (hasBlank()) flushSync(extend)
    else extend()
    props.onScroll?.(readDistance())
    settle()
  }

  /** Renders the rows up to a message that isn't far away, and scrolls there. */
  const glideTo = (index: number) => {
    const { messages, start, end } = latest.current
    const first = Math.min(start, Math.max(0, index - AROUND))
    const older = Math.max(end, index + AROUND) - first
    motion.current = { name: "gliding", message: messages[index]! }
    setSection({ anchor: messages[first], newer: 0, older })
  }

  useImperativeHandle(ref, () => ({
    isFollowingEnd: () => isFollowing() || isGlidingToEnd(),
    show: (message, { animated = true } = {}) => {
      const { messages, start, end } = latest.current
      const index = findPlace(messages, message)
      const isNear = index > start - NEAR && index < end + NEAR
      if (animated && isNear && !isMotionReduced()) glideTo(index)
      else open(message)
    },
    showNewest: ({ animated = true } = {}) => {
      // Opening the list again would render all rows again.
      if (isFollowing() || isGlidingToEnd()) return
      const { start, end } = latest.current
      if (!animated || start >= NEAR || isMotionReduced()) return open()
      motion.current = { name: "gliding" }
      setSection({ newer: 0, older: end })
    },
  }))

  return (
    <div
      ref={screen}
      data-testid="messages_list"
      role="log"
      // Rows also appear while the user scrolls. `NewMessages` announces the new ones.
      aria-live="off"
      onPointerDown={() => {
        release.cancel()
        stopGliding()
        finger.current.isTouching = true
      }}
      onPointerUp={release}
      // When a touch becomes a scroll, the browser sends this event but no `pointerup`.
      onPointerLeave={release}
      onScroll={scroll}
      onTouchMove={props.onUserScroll}
      onKeyDown={stopGliding}
      onWheel={() => {
        stopGliding()
        props.onUserScroll?.()
      }}
      style={SCREEN}
    >
      <div ref={content} style={others.hasNewer ? CONTENT_ABOVE_OTHERS : CONTENT}>
        {rows.map((message, index) => (
          <Row
            key={message.id}
            message={message}
            older={rows[index - 1] ?? messages[end]}
            renderMessage={renderMessage as RowProps["renderMessage"]}
            shared={shared}
          />
        ))}
      </div>
    </div>
  )
}

const Row = memo(({ renderMessage, ...row }: RowProps) => (
  <div style={ROW}>{renderMessage(row)}</div>
))

type RowProps = RenderedRow<unknown> & { renderMessage: (row: RenderedRow<unknown>) => ReactNode }

export type HistoryListProps<Shared> = {
  messages: History
  /** If set, the list opens with this message in the middle of the screen instead of at its end. */
  startAt?: Message
  renderMessage: (row: RenderedRow<Shared>) => ReactNode
  /** Passed to each row. A new value renders all rows again. */
  shared: Shared
  /** The list doesn't scroll to new messages, not even at its end. */
  isPaused?: boolean
  /**
   * Called with the distance between the screen and the end of the list when it may have changed.
   */
  onScroll?: (distance: number) => void
  onUserScroll?: () => void
  /** Called with the index in the history of the message in the middle of the screen. */
  onRest?: (middle: number) => void
  ref?: Ref<HistoryListHandle>
}

export type RenderedRow<Shared> = {
  message: Message
  /** The message above this one. */
  older?: Message
  shared: Shared
}

export type HistoryListHandle = {
  /** The list is at its end or on the way there, and scrolls to new messages by itself. */
  isFollowingEnd: () => boolean
  /** Scrolls a message of the history to the middle of the screen. */
  show: (message: Message, options?: { animated?: boolean }) => void
  /** Scrolls to the end of the list. */
  showNewest: (options?: { animated?: boolean }) => void
}

/** The rows that are rendered at first. More follow if they don't fill the screen. */
const FIRST = { newer: 1, older: 3 }
/** Older rows are removed when new messages arrive. So many rows always fill the screen. */
const MOST = 100
/** The number of rows that are rendered beyond a message before the list scrolls to it. */
const AROUND = 8
/** Scrolling over more rows than these isn't animated. */
const NEAR = 30
/** Milliseconds without a scroll or touch until the list counts as being at rest. */
const SETTLING = 100
/** As a fraction of the screen. A list that is this close to its end scrolls to new messages. */
const AT_END = 0.015

const SCREEN = {
  display: "flex",
  flexDirection: "column",
  flex: 1,
  minHeight: 0,
  overflowX: "hidden",
  overflowY: "auto",
  // The list itself keeps the position, because not all browsers can.
  overflowAnchor: "none",
} as const
/** The outlines of a message. They are seen while the list scrolls faster than it renders. */
const PLACEHOLDER = `data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" width="340" height="120" fill="${getThemeValue("$neutralLightestColor")}">
    <circle cx="36" cy="28" r="20"/>
    <rect x="68" y="10" width="100" height="12" rx="6"/>
    <rect x="68" y="34" width="260" height="14" rx="7"/>
    <rect x="68" y="56" width="180" height="14" rx="7"/>
  </svg>`,
)}`
const CONTENT = {
  flexShrink: 0,
  marginTop: "auto",
  backgroundImage: `url("${PLACEHOLDER}")`,
  backgroundRepeat: "repeat-y",
}
const CONTENT_ABOVE_OTHERS = { ...CONTENT, paddingBottom: SPACE }
/** `flow-root` keeps the margins of separators inside the row. */
const ROW = { display: "flow-root", backgroundColor: "#fff" }

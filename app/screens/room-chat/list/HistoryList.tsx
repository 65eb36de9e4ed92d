import { LegendList, type LegendListRef } from "@legendapp/list/react-native"
import {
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
import { useDebouncedCallback, useLatest } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { keyExtractor, SCALE } from "@/foundation"
import { isMotionReduced } from "@/platform/animations"
import { findPlace, type History, sectionAround } from "./section"

/**
 * Shows a history with the newest message at the bottom, and opens there. A list at its end scrolls
 * to new messages. Anywhere else, the visible messages keep their position, whatever is inserted,
 * changed or deleted around them.
 */
export const HistoryList = <Shared,>(props: HistoryListProps<Shared>) => {
  const { messages, shared, renderMessage, isPaused = false, ref } = props
  const list = useRef<LegendListRef>(null)
  const [view, setView] = useState(() => openAt(messages, props.startAt))
  const [readyMount, setReadyMount] = useState<number>()
  const [isOpen, setIsOpen] = useState(false)
  const [isTouched, setIsTouched] = useState(false)
  // The history was empty until now.
  if (!view.anchor && messages.length) setView(openAt(messages, props.startAt, view.mount + 1))
  // Don't change the rows before the initial scroll, or the list ends up at the oldest message.
  const isReady = readyMount === view.mount
  const history = isReady ? messages : view.messages
  const { start, end } = sectionAround(history, view.anchor)
  const rows = useMemo(() => history.slice(start, end).reverse(), [history, start, end])
  const isFrozen = isPaused || isTouched
  const latest = useLatest({ ...props, start, end, rows, isFrozen })

  // The list corrects its position while it measures new rows, but gives up after 300 ms. On a busy
  // phone that is too early, and everything below these rows would move.
  const [correction, setCorrection] = useState(0)
  const changedAt = useRef(Number.NaN)
  // biome-ignore lint/correctness/useExhaustiveDependencies: notes when the rows change
  useLayoutEffect(() => {
    changedAt.current = performance.now()
  }, [rows])
  const correctLate = () => {
    const isLate = performance.now() - changedAt.current > PATIENCE
    changedAt.current = Number.NaN
    if (isLate) flushSync(() => setCorrection((count) => count + 1))
  }

  const readPlace = () => {
    if (!isReady) return undefined
    const place = list.current?.getState()
    // Until the list has applied the latest rows, its state describes the previous ones.
    return place?.data === latest.current.rows && place.start >= 0 ? place : undefined
  }

  /** Loads more messages of the history into the list well before the user reaches its last row. */
  const extend = () => {
    const place = readPlace()
    if (!place) return
    const { messages, start, end, rows } = latest.current
    const needsOlder = end < messages.length && place.start < MARGIN
    const needsNewer = start > 0 && place.end > rows.length - MARGIN
    if (needsOlder || needsNewer) {
      setView((known) => ({ ...known, anchor: rows[findMiddle(place)] }))
    }
  }
  useEffect(extend)

  const reportDistance = () => {
    const { start, onScroll } = latest.current
    const distance = list.current?.getState().distanceFromEnd ?? 0
    onScroll?.(start > 0 ? Number.POSITIVE_INFINITY : distance)
  }

  /**
   * Runs when the list has stopped scrolling. Anchors it at the message in the middle of the
   * screen, so that this message stays in place when rows above or below it change their height.
   */
  const settle = () => {
    setIsOpen(true)
    reportDistance()
    const place = readPlace()
    if (!place) return
    const { start, end, rows, isFrozen, onRest } = latest.current
    const middle = findMiddle(place)
    onRest?.(end - 1 - middle)
    if (place.isFollowingEnd) return
    const isAtEnd = start === 0 && place.distanceFromEnd <= AT_END * place.scrollLength
    if (!isAtEnd) list.current?.anchorVisibleContent({ key: rows[middle]!.id })
    // The list scrolls to new messages only after a call of `scrollToEnd`.
    else if (!isFrozen) list.current?.scrollToEnd({ animated: false })
  }
  const settleSoon = useDebouncedCallback(settle, SETTLING)
  // New rows can move the end out of view without a scroll event.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs after each change of the rows
  useEffect(settleSoon, [rows, isFrozen, settleSoon])

  useImperativeHandle(ref, () => ({
    isFollowingEnd: () =>
      isReady ? Boolean(list.current?.getState().isFollowingEnd) : !view.startAt,
    show: (message, { animated = true } = {}) => {
      const { messages, rows } = latest.current
      const place = list.current?.getState()
      const index = findPlace(rows, message)
      if (!isReady || index < 0) return setView(({ mount }) => openAt(messages, message, mount + 1))
      const isNear = place && index > place.start - NEAR && index < place.end + NEAR
      const glides = animated && isNear && !isMotionReduced()
      list.current?.scrollToIndex({ index, animated: glides, ...IN_THE_MIDDLE })
    },
    scrollToOffset: ({ offset, animated = true }) => {
      const { messages, start } = latest.current
      const place = list.current?.getState()
      if (!place) return
      if (start > 0) return setView(({ mount }) => openAt(messages, undefined, mount + 1))
      // An animated scroll misses the end if a row changes its height meanwhile.
      if (offset === 0) return void list.current?.scrollToEnd({ animated: false })
      const isNear = place.distanceFromEnd < NEAR * ROW_HEIGHT
      const glides = animated && isNear && !isMotionReduced()
      const target = place.contentLength - place.scrollLength - offset
      list.current?.scrollToOffset({ offset: target, animated: glides })
    },
  }))

  const { startAt } = view
  return (
    <LegendList
      // A new `mount` replaces the list. To show a distant message, that is faster than scrolling.
      key={view.mount}
      ref={list}
      // The list is a DOM element, which doesn't know React Native's `testID`.
      data-testid="messages_list"
      role="feed"
      alignItemsAtEnd
      data={rows}
      dataVersion={correction}
      extraData={shared}
      // At first, only render the visible messages, so that they appear sooner.
      drawDistance={isOpen ? AROUND : 0}
      estimatedItemSize={ROW_HEIGHT}
      initialScrollAtEnd={!startAt}
      initialScrollIndex={
        startAt && { index: Math.max(0, findPlace(rows, startAt)), ...IN_THE_MIDDLE }
      }
      keyExtractor={keyExtractor}
      // Don't shift rows during a touch: the tap would hit the wrong row and a long press would be
      // cancelled.
      maintainScrollAtEnd={start === 0 && !isFrozen}
      maintainScrollAtEndThreshold={AT_END}
      maintainVisibleContentPosition
      onPointerDown={() => setIsTouched(true)}
      onPointerUp={() => setIsTouched(false)}
      // When a touch becomes a scroll, the browser sends this event but no `pointerup`.
      onPointerLeave={() => setIsTouched(false)}
      onReady={() => {
        setReadyMount(view.mount)
        // Without this call, the list repeats its initial scroll when the next messages arrive.
        if (startAt) list.current?.anchorVisibleContent({ key: startAt.id })
        else list.current?.scrollToEnd({ animated: false })
        settleSoon()
      }}
      onScroll={() => {
        correctLate()
        extend()
        reportDistance()
        settleSoon()
      }}
      onUserScroll={props.onUserScroll}
      renderItem={renderMessage}
      style={FILLING}
    />
  )
}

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
  item: Message
  /** The position in `data`, which is sorted from old to new. */
  index: number
  data: readonly Message[]
  extraData: Shared
}

export type HistoryListHandle = {
  /** The list is at its end, and scrolls to new messages by itself. */
  isFollowingEnd: () => boolean
  /** Scrolls a message of the history to the middle of the screen. */
  show: (message: Message, options?: { animated?: boolean }) => void
  /** The offset is the distance from the end of the list. */
  scrollToOffset: (place: { offset: number; animated?: boolean }) => void
}

const ROW_HEIGHT = 100 * SCALE
/** Rows are rendered this many points before they scroll into view. */
const AROUND = 500
/** More messages are loaded when fewer rows than these are left above or below the screen. */
const MARGIN = 150
/** Scrolling over more rows than these isn't animated. */
const NEAR = 30
/** Milliseconds without scrolling until `settle` runs. */
const SETTLING = 100
/** Milliseconds after which the list may have given up correcting its position. */
const PATIENCE = 250
/** As a fraction of the screen. A list that is this close to its end scrolls to new messages. */
const AT_END = 0.015
const IN_THE_MIDDLE = { viewPosition: 0.5, viewPositionFallback: "start" } as const
const FILLING = { flex: 1 }

const openAt = (messages: History, startAt?: Message, mount = 0) => ({
  /** Shown until the list has done its initial scroll. */
  messages,
  /** The list contains the messages around this one. */
  anchor: startAt ?? messages[0],
  startAt,
  /** The `key` of the list. */
  mount,
})

type Place = ReturnType<LegendListRef["getState"]>

const findMiddle = ({ start, end, scroll, scrollLength, positionAtIndex }: Place): number => {
  let index = start
  while (index < end && positionAtIndex(index + 1) <= scroll + scrollLength / 2) index += 1
  return index
}

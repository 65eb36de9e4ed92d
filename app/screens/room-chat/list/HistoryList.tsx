import { LegendList, type LegendListRef } from "@legendapp/list/react-native"
import {
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useMemo,
  useRef,
  useState,
} from "react"
import { useDebouncedCallback, useLatest } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { keyExtractor, SCALE } from "@/foundation"
import { isMotionReduced } from "@/platform/animations"
import { findPlace, type History, sectionAround } from "./section"

/**
 * Draws a history with its newest message at the lower end, and opens there. Whoever stays at that
 * end sees new messages come; whoever has left it keeps what is on the screen where it is, whatever
 * happens around it.
 */
export const HistoryList = <Shared,>(props: HistoryListProps<Shared>) => {
  const { messages, shared, renderMessage, isPaused = false, ref } = props
  const list = useRef<LegendListRef>(null)
  const [view, setView] = useState(() => openAt(messages, props.startAt))
  const [readyMount, setReadyMount] = useState<number>()
  const [isOpen, setIsOpen] = useState(false)
  const [isTouched, setIsTouched] = useState(false)
  // There was nothing to open.
  if (!view.anchor && messages.length) setView(openAt(messages, props.startAt, view.mount + 1))
  // If the rows change before the list has scrolled to its first place, it ends up at the oldest one.
  const isReady = readyMount === view.mount
  const history = isReady ? messages : view.messages
  const { start, end } = sectionAround(history, view.anchor)
  const rows = useMemo(() => history.slice(start, end).reverse(), [history, start, end])
  const isHeld = isPaused || isTouched
  const latest = useLatest({ ...props, start, end, rows, isHeld })

  const readPlace = () => {
    if (!isReady) return undefined
    const place = list.current?.getState()
    // Until the list has taken in the latest rows, it tells of those before them.
    return place?.data === latest.current.rows && place.start >= 0 ? place : undefined
  }

  /** Gives the list other messages long before it comes to the last one that it has. */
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

  const tellDistance = () => {
    const { start, onScroll } = latest.current
    const distance = list.current?.getState().distanceFromEnd ?? 0
    onScroll?.(start > 0 ? Number.POSITIVE_INFINITY : distance)
  }

  /** What is in the middle of the screen stays there: rows that grow do so away from it. */
  const settle = () => {
    setIsOpen(true)
    tellDistance()
    const place = readPlace()
    if (!place) return
    const { start, end, rows, isHeld, onRest } = latest.current
    const middle = findMiddle(place)
    onRest?.(end - 1 - middle)
    if (place.isFollowingEnd) return
    const isAtEnd = start === 0 && place.distanceFromEnd <= AT_END * place.scrollLength
    if (!isAtEnd) list.current?.anchorVisibleContent({ key: rows[middle]!.id })
    // Only a list that was scrolled to its end by command follows it.
    else if (!isHeld) list.current?.scrollToEnd({ animated: false })
  }
  const settleSoon = useDebouncedCallback(settle, SETTLING)
  // The end can move out of sight without any scrolling.
  // biome-ignore lint/correctness/useExhaustiveDependencies: other rows may do so
  useEffect(settleSoon, [rows, isHeld, settleSoon])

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
      // What lies far away is opened anew, which takes no longer than at first.
      key={view.mount}
      ref={list}
      // The list is an element of the browser, not one of React Native's.
      data-testid="messages_list"
      role="feed"
      alignItemsAtEnd
      data={rows}
      extraData={shared}
      // The first messages must not wait for those that nobody sees yet.
      drawDistance={isOpen ? AROUND : 0}
      estimatedItemSize={ROW_HEIGHT}
      initialScrollAtEnd={!startAt}
      initialScrollIndex={
        startAt && { index: Math.max(0, findPlace(rows, startAt)), ...IN_THE_MIDDLE }
      }
      keyExtractor={keyExtractor}
      // What moves below a finger is missed by it, and ends a long press.
      maintainScrollAtEnd={start === 0 && !isHeld}
      maintainScrollAtEndThreshold={AT_END}
      maintainVisibleContentPosition
      onPointerDown={() => setIsTouched(true)}
      onPointerUp={() => setIsTouched(false)}
      // Also when a finger has begun to scroll.
      onPointerLeave={() => setIsTouched(false)}
      onReady={() => {
        setReadyMount(view.mount)
        // Otherwise the list repeats its first scroll when the next messages come, and may lose its place.
        if (startAt) list.current?.anchorVisibleContent({ key: startAt.id })
        else list.current?.scrollToEnd({ animated: false })
        settleSoon()
      }}
      onScroll={() => {
        extend()
        tellDistance()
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
  /** Opens with this message in the middle, and not at the end. */
  startAt?: Message
  renderMessage: (row: RenderedRow<Shared>) => ReactNode
  /** Handed to each row. Another value draws them again. */
  shared: Shared
  /** New messages don't move the list, not even at its end. */
  isPaused?: boolean
  /** Gets how far the end is below the screen, whenever that may have changed. */
  onScroll?: (distance: number) => void
  onUserScroll?: () => void
  /** Gets the place in the history of the message in the middle of the screen. */
  onRest?: (middle: number) => void
  ref?: Ref<HistoryListHandle>
}

export type RenderedRow<Shared> = {
  item: Message
  /** In `data`, which is oldest first. */
  index: number
  data: readonly Message[]
  extraData: Shared
}

export type HistoryListHandle = {
  /** New messages come into view by themselves. */
  isFollowingEnd: () => boolean
  /** Brings a message of the history to the middle of the screen. */
  show: (message: Message, options?: { animated?: boolean }) => void
  /** Counts from the end. */
  scrollToOffset: (place: { offset: number; animated?: boolean }) => void
}

const ROW_HEIGHT = 100 * SCALE
/** Points above and below the screen in which rows are drawn before they come into view. */
const AROUND = 500
/** Rows between the screen and the last one that the list has. */
const MARGIN = 150
/** Over more rows than these the list jumps: nobody could follow. */
const NEAR = 30
/** Milliseconds after which a list that doesn't scroll any more counts as being read. */
const SETTLING = 100
/** Of the screen: who is no further from the end follows it. */
const AT_END = 0.015
const IN_THE_MIDDLE = { viewPosition: 0.5, viewPositionFallback: "start" } as const
const FILLING = { flex: 1 }

const openAt = (messages: History, startAt?: Message, mount = 0) => ({
  messages,
  anchor: startAt ?? messages[0],
  startAt,
  mount,
})

type Place = ReturnType<LegendListRef["getState"]>

const findMiddle = ({ start, end, scroll, scrollLength, positionAtIndex }: Place): number => {
  let index = start
  while (index < end && positionAtIndex(index + 1) <= scroll + scrollLength / 2) index += 1
  return index
}

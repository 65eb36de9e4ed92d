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
import { addNewer, addOlder, boundsOf, type History, sectionAround } from "./section"

/**
 * Draws a history with its newest message at the lower end, and opens there. Whoever stays at that
 * end sees new messages come; whoever has left it keeps what is on the screen where it is, whatever
 * happens around it.
 */
export const HistoryList = <Shared,>(props: HistoryListProps<Shared>) => {
  const { messages, shared, renderMessage, isPaused = false, ref } = props
  const list = useRef<LegendListRef>(null)
  const [view, setView] = useState(() => openAt(messages, props.startAt))
  // There was nothing to open.
  if (messages.length && !view.isFilled) setView(openAt(messages, props.startAt))
  const { start, end } = boundsOf(messages, view.section)
  const rows = useMemo(() => messages.slice(start, end).reverse(), [messages, start, end])
  const hasNewer = start > 0
  const latest = useLatest({ ...props, start, end, rows })

  /** Gives the list more messages, long before it comes to the last one that it has. */
  const extend = () => {
    const { messages, start, end, rows } = latest.current
    const place = list.current?.getState()
    // Until the list has taken in the latest rows, it tells of those before them.
    if (!rows.length || place?.data !== rows) return
    const change = (add: typeof addOlder) =>
      setView((known) => ({ ...known, section: add(messages, known.section) }))
    if (end < messages.length && place.start < MARGIN) change(addOlder)
    if (start > 0 && place.end > rows.length - MARGIN) change(addNewer)
  }
  useEffect(extend)

  const getDistance = () =>
    latest.current.start > 0
      ? Number.POSITIVE_INFINITY
      : (list.current?.getState().distanceFromEnd ?? 0)

  /** Of all that is on the screen, the middle moves last: rows grow away from it. */
  const settle = () => {
    const { end, rows, onRest } = latest.current
    const place = list.current?.getState()
    const middle = place && findMiddle(place)
    const message = middle === undefined ? undefined : rows[middle]
    if (!message) return
    if (!place?.isFollowingEnd) list.current?.anchorVisibleContent({ key: message.id })
    onRest?.(end - 1 - middle!)
  }
  const settleSoon = useDebouncedCallback(settle, SETTLING)

  useImperativeHandle(ref, () => ({
    isFollowingEnd: () => Boolean(list.current?.getState().isFollowingEnd),
    show: (message) => {
      const { messages, start, end } = latest.current
      const index = messages.indexOf(message)
      const place = list.current?.getState()
      if (index < 0 || !place) return
      if (index < start || index >= end) {
        setView((known) => openAt(messages, message.id, known.mount + 1))
        return
      }
      const row = end - 1 - index
      const animated = row > place.start - NEAR && row < place.end + NEAR
      list.current?.scrollToIndex({ index: row, animated, ...IN_THE_MIDDLE })
    },
    scrollToOffset: ({ offset, animated = true }) => {
      const { messages, start } = latest.current
      const place = list.current?.getState()
      if (!place) return
      if (start > 0) {
        setView((known) => openAt(messages, undefined, known.mount + 1))
        return
      }
      const isNear = place.distanceFromEnd < NEAR * ROW_HEIGHT
      if (offset === 0) list.current?.scrollToEnd({ animated: animated && isNear })
      else {
        const target = place.contentLength - place.scrollLength - offset
        list.current?.scrollToOffset({ offset: target, animated: animated && isNear })
      }
    },
  }))

  const first = view.startAt ? rows.findIndex(({ id }) => id === view.startAt) : -1
  return (
    <LegendList
      // What lies far away is opened anew, which takes no longer than at first.
      key={view.mount}
      ref={list}
      // The list is an element of the browser, not one of React Native's.
      data-testid="messages_list"
      aria-label="messages_list"
      role="feed"
      alignItemsAtEnd
      data={rows}
      extraData={shared}
      estimatedItemSize={ROW_HEIGHT}
      initialScrollAtEnd={first < 0}
      initialScrollIndex={first < 0 ? undefined : { index: first, ...IN_THE_MIDDLE }}
      keyExtractor={keyExtractor}
      maintainScrollAtEnd={!hasNewer && !isPaused}
      maintainScrollAtEndThreshold={AT_END}
      maintainVisibleContentPosition
      onReady={settle}
      onUserScroll={props.onUserScroll}
      onScroll={() => {
        extend()
        props.onScroll?.(getDistance())
        settleSoon()
      }}
      renderItem={renderMessage}
      style={FILLING}
    />
  )
}

export type HistoryListProps<Shared> = {
  /** Newest first. */
  messages: History
  /** Id of the message to open at, if not at the end. */
  startAt?: string
  renderMessage: (row: RenderedRow<Shared>) => ReactNode
  /** Handed to each row. Another value draws them again. */
  shared: Shared
  /** New messages don't move the list, not even at its end. */
  isPaused?: boolean
  /** Gets how far the end is below the screen. */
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
  show: (message: Message) => void
  /** Counts from the end. */
  scrollToOffset: (place: { offset: number; animated?: boolean }) => void
}

const ROW_HEIGHT = 76 * SCALE
/** Rows between the screen and the last one that the list has. */
const MARGIN = 300
/** Over more rows than these the list jumps: nobody could follow. */
const NEAR = 30
/** Milliseconds after which a list that doesn't scroll any more counts as being read. */
const SETTLING = 100
/** Of the screen: who is no further from the end follows it. */
const AT_END = 0.015
const IN_THE_MIDDLE = { viewPosition: 0.5, viewPositionFallback: "start" } as const
const FILLING = { flex: 1 }

const openAt = (messages: History, startAt?: string, mount = 0) => {
  const index = startAt ? messages.findIndex(({ id }) => id === startAt) : 0
  return {
    section: sectionAround(messages, Math.max(0, index)),
    startAt,
    mount,
    isFilled: messages.length > 0,
  }
}

type Place = ReturnType<LegendListRef["getState"]>

const findMiddle = ({ start, end, scroll, scrollLength, positionAtIndex }: Place): number => {
  let index = start
  while (index < end && positionAtIndex(index + 1) <= scroll + scrollLength / 2) index += 1
  return index
}

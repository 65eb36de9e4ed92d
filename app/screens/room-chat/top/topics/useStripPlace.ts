import { useEffect, useLayoutEffect, useRef } from "react"
import type { ScrollView } from "react-native"
import { SERVICE_TOPIC_IDS } from "@/foundation"
import { dismissKeyboard } from "@/platform/keyboard"
import { Navigation } from "@/platform/navigation"
import { bringIntoSight, followSideways, holdPlace } from "@/platform/scrolling"
import { useUpdateEffect } from "@/ui/hooks"

/**
 * Scrolls the strip so that the tab of the current topic is visible. Once the viewer has scrolled
 * the strip, it stays there until another topic is chosen, even if the topics change their order.
 */
export const useStripPlace = ({ roomId, topicId, tabIds, isCurrentAtEnd }: StripPlace) => {
  const list = useRef<ScrollView>(null)
  const isMoved = useRef(false)
  const order = tabIds.join()

  // Measures the tabs during the render, while the page still shows them in their old order.
  const renderedOrder = useRef(order)
  const restorePlace =
    list.current && renderedOrder.current !== order
      ? holdPlace(list.current.getScrollableNode(), [...tabsOf(list.current)])
      : undefined
  useLayoutEffect(() => {
    renderedOrder.current = order
    restorePlace?.()
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: runs when another topic is chosen
  useEffect(() => {
    isMoved.current = false
  }, [topicId])

  const place = tabIds.indexOf(topicId)
  const isFirst = tabIds.slice(0, Math.max(0, place)).every((id) => SERVICE_TOPIC_IDS.includes(id))
  const follow = () => {
    const strip = list.current
    if (isMoved.current || !strip || place < 0) return
    if (isCurrentAtEnd) strip.scrollToEnd()
    else if (isFirst) strip.scrollTo({ x: 0 })
    else bringIntoSight(strip.getScrollableNode(), tabsOf(strip)[place])
  }
  // The first time, `follow` is called when the strip knows its width.
  useUpdateEffect(follow, [topicId, order])

  useEffect(() => {
    let lastOffset = 0
    return followSideways(list.current?.getScrollableNode(), {
      onMove: () => {
        isMoved.current = true
      },
      onRelease: ({ offset, speed }) => {
        // A flick beyond the start of the strip opens the list of topics.
        const isFlicked = lastOffset <= 0 && offset <= 0 && speed > LEAST_SPEED
        lastOffset = offset
        if (!isFlicked) return
        dismissKeyboard()
        Navigation.navigate("RoomTopics", { roomId })
      },
    })
  }, [roomId])

  return {
    list,
    /**
     * Call it when the width of the strip or its tabs changes: the current tab may be hidden then.
     */
    follow,
  }
}

type StripPlace = {
  roomId: string
  topicId: string
  /** Ids of all topics with a tab, in order. */
  tabIds: readonly string[]
  isCurrentAtEnd: boolean
}

/** In points per millisecond. */
const LEAST_SPEED = 0.1

/** A button follows the tabs. */
const tabsOf = (list: ScrollView): ArrayLike<unknown> & Iterable<unknown> =>
  list.getInnerViewNode().firstElementChild.children

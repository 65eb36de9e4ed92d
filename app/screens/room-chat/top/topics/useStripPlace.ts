import { useEffect, useLayoutEffect, useRef } from "react"
import { Keyboard, type ScrollView } from "react-native"
import { SERVICE_TOPIC_IDS } from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { bringIntoSight, followSideways, holdPlace } from "@/platform/scrolling"

/**
 * Where the strip is scrolled to. It follows the current topic until the viewer moves it; then it
 * stays, whichever topics change their places, until another topic is chosen.
 */
export const useStripPlace = ({ roomId, topicId, tabIds, isCurrentAtEnd }: StripPlace) => {
  const list = useRef<ScrollView>(null)
  const isMoved = useRef(false)
  const order = tabIds.join()

  // Read while the tabs still stand in their old places.
  const drawn = useRef(order)
  const hold =
    list.current && drawn.current !== order
      ? holdPlace(list.current.getScrollableNode(), [...tabsOf(list.current)])
      : undefined
  useLayoutEffect(() => {
    drawn.current = order
    hold?.()
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: another topic has been chosen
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: the topics may have changed their places
  useEffect(follow, [topicId, order])

  useEffect(() => {
    let before = 0
    return followSideways(list.current?.getScrollableNode(), {
      onMove: () => {
        isMoved.current = true
      },
      onRelease: ({ offset, speed }) => {
        const isPulled = before <= 0 && offset <= 0 && speed > LEAST_SPEED
        before = offset
        if (!isPulled) return
        Keyboard.dismiss()
        Navigation.navigate("RoomTopics", { roomId })
      },
    })
  }, [roomId])

  return {
    list,
    /** For when the tabs or the strip take another width: the current one may be out of sight then. */
    follow,
  }
}

type StripPlace = {
  roomId: string
  topicId: string
  /** Of all tabs, from the start. */
  tabIds: readonly string[]
  isCurrentAtEnd: boolean
}

/** Points a millisecond. */
const LEAST_SPEED = 0.1

const tabsOf = (list: ScrollView): ArrayLike<unknown> & Iterable<unknown> =>
  list.getInnerViewNode().children

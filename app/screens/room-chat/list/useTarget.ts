import { type RefObject, useEffect, useRef, useState } from "react"
import { useNavigation } from "@/platform/navigation"
import { useLatest } from "@/ui/hooks"
import type { HistoryListHandle } from "./HistoryList"
import type { History } from "./section"

/**
 * Scrolls to a message and highlights it for a moment: the one from the route (`messageUuid`), or
 * the original of a quote that the viewer has pressed.
 */
export const useTarget = (
  list: RefObject<HistoryListHandle | null>,
  history: History,
  messageUuid?: string,
) => {
  const find = (uuid?: string) =>
    uuid ? history.find((message) => message.uuid === uuid) : undefined
  const [startAt] = useState(() => find(messageUuid))
  const [selectedId, setSelectedId] = useState(startAt?.id)
  /** The message of the route that needs no scrolling any more: it was shown, or the viewer left it. */
  const settledUuid = useRef(startAt && messageUuid)

  const showMessage = (uuid: string, options?: { animated: boolean }): boolean => {
    const message = find(uuid)
    if (!message) return false
    list.current?.show(message, options)
    setSelectedId(message.id)
    return true
  }

  // If the message is still being fetched, show it when it arrives. Without an animation, because
  // the messages that arrive after it would end that.
  const latestShow = useLatest(showMessage)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new history may contain the message
  useEffect(() => {
    if (messageUuid === settledUuid.current) return
    if (!messageUuid || latestShow.current(messageUuid, { animated: false }))
      settledUuid.current = messageUuid
  }, [messageUuid, history, latestShow])

  const navigation = useNavigation()
  const clearRoute = useLatest(() => {
    // `Navigation.setParams` would change the screen on top, which may be another one by now.
    if (messageUuid) navigation?.setParams({ messageUuid: undefined })
  })
  useEffect(() => {
    if (!selectedId) return
    const timer = setTimeout(() => {
      setSelectedId(undefined)
      clearRoute.current()
    }, MARKED)
    return () => clearTimeout(timer)
  }, [selectedId, clearRoute])

  return {
    startAt,
    selectedId,
    showMessage,
    /**
     * Call it when the viewer leaves the message: it must not move the list any more if it arrives
     * late. Another press on the pinned message shows it again.
     */
    leaveTarget: () => {
      settledUuid.current = messageUuid
      clearRoute.current()
    },
  }
}

/** For how many milliseconds the message is highlighted. */
const MARKED = 2000

import { type RefObject, useEffect, useRef, useState } from "react"
import { useLatest } from "@/data/hooks"
import { Navigation } from "@/platform/navigation"
import type { HistoryListHandle } from "./HistoryList"
import type { History } from "./section"

/**
 * The message that the list was opened for, or that the press on a quote leads to: it comes into
 * view and is marked for a moment.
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
  const settledUuid = useRef(startAt && messageUuid)

  const showMessage = (uuid: string): boolean => {
    const message = find(uuid)
    if (!message) return false
    list.current?.show(message)
    setSelectedId(message.id)
    return true
  }

  // One that is still being fetched is shown when it comes.
  const latestShow = useLatest(showMessage)
  // biome-ignore lint/correctness/useExhaustiveDependencies: it may be in another history
  useEffect(() => {
    if (messageUuid === settledUuid.current) return
    if (!messageUuid || latestShow.current(messageUuid)) settledUuid.current = messageUuid
  }, [messageUuid, history, latestShow])

  const isFromRoute = useLatest(Boolean(messageUuid))
  useEffect(() => {
    if (!selectedId) return
    const timer = setTimeout(() => {
      setSelectedId(undefined)
      if (isFromRoute.current) Navigation.setParams({ messageUuid: undefined })
    }, MARKED)
    return () => clearTimeout(timer)
  }, [selectedId, isFromRoute])

  return {
    startAt,
    selectedId,
    showMessage,
    /** For a viewer who has begun to read elsewhere. */
    stopWaiting: () => {
      settledUuid.current = messageUuid
    },
  }
}

/** Milliseconds. */
const MARKED = 2000

import { type RefObject, useEffect, useMemo, useState } from "react"
import { useApi, useDebouncedCallback, useUpdateEffect } from "@/data/hooks"
import type { HistoryListHandle } from "./HistoryList"
import type { History } from "./section"
import type { UnreadMark } from "./separators"
import type { MessagesProps } from "./types"
import { findFirstUnread, markUnread } from "./unread"

/**
 * Remembers from where on the viewer had read nothing when the list opened, and tells the service
 * that all of it is being read now.
 */
export const useUnread = (
  { room: { id: roomId }, topic: { id: topicId }, viewer }: MessagesProps,
  list: RefObject<HistoryListHandle | null>,
  history: History,
): { unread?: UnreadMark; forgetUnread: () => void } => {
  const countUnread = useApi("getUnreadMessagesV2")
  const [first, setFirst] = useState(() =>
    findFirstUnread(history, countUnread({ roomId, topicId })),
  )
  const unread = useMemo(() => markUnread(history, first, viewer.id), [history, first, viewer.id])

  const readAllTopicMessages = useApi("readAllTopicMessages")
  useEffect(() => {
    readAllTopicMessages({ roomId, topicId })
  }, [readAllTopicMessages, roomId, topicId])

  // Whoever sees the next message come has read those before it.
  useUpdateEffect(() => {
    if (list.current?.isFollowingEnd()) setFirst(undefined)
  }, [history.length])

  const forgetUnread = useDebouncedCallback(() => setFirst(undefined), UNTIL_FORGOTTEN)
  return { unread, forgetUnread }
}

const UNTIL_FORGOTTEN = 300

import { type RefObject, useEffect, useMemo, useRef, useState } from "react"
import {
  useApi,
  useAppState,
  useDebouncedCallback,
  useIsFocused,
  useUpdateEffect,
} from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { useChat } from "../ChatProvider"
import type { HistoryListHandle } from "./HistoryList"
import type { History } from "./section"
import type { UnreadMark } from "./separators"
import { findFirstUnread, markUnread } from "./unread"

/**
 * Finds where the unread messages begin: when the list opens, and when messages arrive that were
 * sent while the app was in the background. While the viewer is looking at the list, marks its
 * messages as read, also at the service.
 *
 * @param opensElsewhere the list opens at another message than the first unread one
 */
export const useUnread = (
  list: RefObject<HistoryListHandle | null>,
  history: History,
  isLoading: boolean,
  opensElsewhere: boolean,
): { unread?: UnreadMark; forgetUnread: () => void; stayHere: () => void } => {
  const { room, topic, viewer } = useChat()
  const roomId = room.id
  const topicId = topic.id
  const countUnread = useApi("getUnreadMessagesV2")
  const findMissed = () => findFirstUnread(history, countUnread({ roomId, topicId }))
  const [first, setFirst] = useState(findMissed)
  const unread = useMemo(() => markUnread(history, first, viewer.id), [history, first, viewer.id])

  /** Whether the list is still where it has opened, at the first unread message. */
  const isAtMark = useRef(!opensElsewhere)
  const newest = history[0]
  const missedId = newest?.read === false ? newest.id : undefined
  useUpdateEffect(() => {
    const missed = missedId ? findMissed() : undefined
    if (!list.current?.isFollowingEnd()) {
      const oldest = chooseOlder(first, missed)
      setFirst(oldest)
      if (oldest && oldest !== first && isAtMark.current) {
        list.current?.show(oldest, { animated: false })
      }
      return
    }
    // The list is scrolled to the end, so everything before the new message has been read.
    setFirst(missed)
    if (missed && missed.id !== newest?.id) list.current.show(missed, { animated: false })
  }, [newest?.id, isLoading])

  const appState = useAppState()
  const isWatched = useIsFocused() && appState === "active"
  const readAllTopicMessages = useApi("readAllTopicMessages")
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each new unread message, too
  useEffect(() => {
    // Wait until all messages are fetched. Otherwise they would arrive as read, and the mark for
    // unread messages would be lost.
    if (isWatched && !isLoading) readAllTopicMessages({ roomId, topicId })
  }, [readAllTopicMessages, roomId, topicId, isWatched, missedId, isLoading])

  const forgetUnread = useDebouncedCallback(() => setFirst(undefined), UNTIL_FORGOTTEN)
  const stayHere = () => {
    isAtMark.current = false
  }
  return { unread, forgetUnread, stayHere }
}

const UNTIL_FORGOTTEN = 300

/** Messages may arrive newest first, so the mark moves up when an older unread one arrives. */
const chooseOlder = (known?: Message, missed?: Message): Message | undefined =>
  known && missed && missed.created < known.created ? missed : (known ?? missed)

import { type RefObject, useEffect, useMemo, useState } from "react"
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
 * Marks from where on the viewer has missed something: when the list opens, and when messages come
 * that were written while nobody was looking. While somebody looks, all of it counts as read.
 */
export const useUnread = (
  list: RefObject<HistoryListHandle | null>,
  history: History,
  isLoading: boolean,
): { unread?: UnreadMark; forgetUnread: () => void } => {
  const { room, topic, viewer } = useChat()
  const roomId = room.id
  const topicId = topic.id
  const countUnread = useApi("getUnreadMessagesV2")
  const findMissed = () => findFirstUnread(history, countUnread({ roomId, topicId }))
  const [first, setFirst] = useState(findMissed)
  const unread = useMemo(() => markUnread(history, first, viewer.id), [history, first, viewer.id])

  const newest = history[0]
  const missedId = newest?.read === false ? newest.id : undefined
  useUpdateEffect(() => {
    const missed = missedId ? findMissed() : undefined
    if (!list.current?.isFollowingEnd()) return setFirst((known) => chooseOlder(known, missed))
    // Whoever sees the next message come has read those before it.
    setFirst(missed)
    if (missed && missed.id !== newest?.id) list.current.show(missed, { animated: false })
  }, [newest?.id, isLoading])

  const appState = useAppState()
  const isWatched = useIsFocused() && appState === "active"
  const readAllTopicMessages = useApi("readAllTopicMessages")
  // biome-ignore lint/correctness/useExhaustiveDependencies: what comes unread is read then, too
  useEffect(() => {
    // What is missing has to come as unread, or nobody would know where it begins.
    if (isWatched && !isLoading) readAllTopicMessages({ roomId, topicId })
  }, [readAllTopicMessages, roomId, topicId, isWatched, missedId, isLoading])

  const forgetUnread = useDebouncedCallback(() => setFirst(undefined), UNTIL_FORGOTTEN)
  return { unread, forgetUnread }
}

const UNTIL_FORGOTTEN = 300

/** The newest may come before the others that were missed. */
const chooseOlder = (known?: Message, missed?: Message): Message | undefined =>
  known && missed && missed.created < known.created ? missed : (known ?? missed)

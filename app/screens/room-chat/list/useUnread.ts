import {
  type RefObject,
  useCallback,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react"
import { useApi } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { useIsFocused } from "@/platform/navigation"
import { useAppState, useDebouncedCallback } from "@/ui/hooks"
import { useChat } from "../ChatProvider"
import type { HistoryListHandle } from "./HistoryList"
import type { History } from "./section"
import { findFirstUnread, markUnread, moveMark } from "./unread"

/**
 * Finds where the unread messages begin: when the list opens, and when messages arrive that were
 * sent while the app was in the background. While the viewer is looking at the list, marks its
 * messages as read, also at the service.
 *
 * @param targetUuid the message to which a link or the pinned message leads the viewer
 */
export const useUnread = (
  list: RefObject<HistoryListHandle | null>,
  history: History,
  isLoading: boolean,
  targetUuid?: string,
) => {
  const { room, topic, viewer, isCommentsMode, isSearching } = useChat()
  const roomId = room.id
  const topicId = topic.id
  const countUnread = useApi("getUnreadMessagesV2")
  const findMissed = () => findFirstUnread(history, countUnread({ roomId, topicId }))
  const [first, setFirst] = useState(findMissed)
  const unread = useMemo(() => markUnread(history, first, viewer.id), [history, first, viewer.id])

  // A search shows the messages of all topics, but the viewer only looks for some of them.
  const isWatched = useIsWatched() && !isSearching
  /** The viewer sees each new message when it arrives, if the list is at its end. */
  const isLive = isWatched && !isLoading
  const newestId = history[0]?.id

  /** Whether the list may move to the first unread message. Not while the viewer reads something else. */
  const canMove = useRef(true)
  useEffect(() => {
    if (targetUuid) canMove.current = false
  }, [targetUuid])
  const known = useRef({ newestId, isLive })
  /**
   * How the list was when the viewer last saw all messages. Those that are missing arrive in several
   * parts, and each part can change which one is the first unread message.
   */
  const seen = useRef<{ first?: Message; isFollowing: boolean }>({ isFollowing: false })
  // Before the new messages are painted, because the mark takes space.
  useLayoutEffect(() => {
    const before = known.current
    if (before.newestId === newestId && before.isLive === isLive) return
    known.current = { newestId, isLive }
    if (before.isLive) {
      const isFollowing = list.current?.isFollowingEnd() ?? false
      canMove.current = isFollowing
      seen.current = { first, isFollowing }
    }
    const place = { isFollowing: seen.current.isFollowing, isLive: before.isLive && isLive }
    const next = moveMark(seen.current.first, findMissed(), place)
    setFirst(next)
    if (!canMove.current || next?.id === first?.id || next?.id === newestId) return
    if (next) list.current?.show(next, { animated: false })
    // There are too many unread messages to mark them.
    else list.current?.showNewest({ animated: false })
  })

  const readAllTopicMessages = useApi("readAllTopicMessages")
  const read = useCallback(() => {
    readAllTopicMessages({ roomId, topicId })
  }, [readAllTopicMessages, roomId, topicId])
  // Wait until all messages are fetched. Otherwise they would arrive as read, and the mark for unread
  // messages would be lost. New messages are marked before they are painted, so that no badge counts them.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for new messages, too, in any order
  useLayoutEffect(() => {
    if (isLive) read()
  }, [read, history, isLive])
  // If the viewer leaves before, the shown messages are read, so that the room doesn't stay unread. That
  // doesn't depend on comments. This must not be a layout effect: its end would run before the unread
  // messages are counted above.
  const marksOnLeaving = isWatched && isLoading && !isCommentsMode
  useEffect(() => (marksOnLeaving ? read : undefined), [read, marksOnLeaving])

  const forgetUnread = useDebouncedCallback(() => setFirst(undefined), UNTIL_FORGOTTEN)
  return {
    unread,
    forgetUnread,
    /** Call it when the viewer goes to another place in the list. */
    stayHere: () => {
      canMove.current = false
    },
  }
}

const UNTIL_FORGOTTEN = 300

/**
 * Whether the viewer is looking at the list. After a return to the list, this is only true once the viewer
 * has stayed for a moment: a tapped notification also shows this chat before it opens another one.
 */
const useIsWatched = (): boolean => {
  const isActive = useAppState() === "active"
  const isVisible = useIsFocused() && isActive
  const [isWatched, setIsWatched] = useState(isVisible)
  if (isWatched && !isVisible) setIsWatched(false)
  useEffect(() => {
    if (!isVisible) return
    const timer = setTimeout(setIsWatched, UNTIL_WATCHED, true)
    return () => clearTimeout(timer)
  }, [isVisible])
  return isWatched && isVisible
}

const UNTIL_WATCHED = 500

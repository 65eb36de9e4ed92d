import { useCallback, useEffect, useMemo, useState } from "react"
import {
  useApi,
  useFocusEffect,
  useGetMessages,
  useGetTopic,
  useLatest,
  useSyncCommentsCount,
  useSynced,
  useUpdateEffect,
} from "@/data/hooks"
import type { Message, ShownTopic, Topic } from "@/data/protocol"
import {
  noop,
  shouldUpdateCollection,
  shouldUpdateObject,
  TopicType,
  topicState,
} from "@/foundation"
import { Navigation } from "@/platform/navigation"
import { onConnectionChange } from "@/platform/network"
import { useChat } from "./ChatProvider"

/**
 * Another topic takes the place of one that was deleted or left, as soon as the chat is seen again,
 * unless just such a one was asked for.
 */
export const useTopic = (id: string, { mayBeGone }: { mayBeGone: boolean }): ShownTopic => {
  const placeholder = useMemo((): ShownTopic => ({ id }), [id])
  const { data: topic = placeholder } = useGetTopic({ id }, hasNewTopic)
  const isGone = topic.state === topicState.DELETED || topic.unfollowed
  useFocusEffect(
    useCallback(() => {
      if (isGone && !mayBeGone) {
        Navigation.setParams({ topicId: undefined, messageUuid: undefined, commentId: undefined })
      }
      return undefined
    }, [isGone, mayBeGone]),
  )
  return topic
}

/**
 * What was written in the topic, newest first. While `isLoading`, some of it may be missing, and all
 * of it while `isOpening`. If the network fails meanwhile, it is asked for again.
 */
export const useHistory = () => {
  const { room, topic, isCommentsMode } = useChat()
  const { id: roomId, isPeeked } = room
  const scope = { topicId: topic.id, isCommentsSync: isCommentsMode }
  const history = useGetMessages({ roomId, ...scope }, hasOthers)
  const getMessages = useApi("getMessages")
  const latest = useLatest(() => getMessages({ roomId, ...scope })[1]?.().catch(noop))
  const hasFailed = history.error !== undefined
  useEffect(() => {
    if (!hasFailed) return
    return onConnectionChange((isConnected) => isConnected && latest.current()).remove
  }, [hasFailed, latest])

  // A member's history is asked for when the chat opens, and whenever the service was out of reach.
  const [missing, setMissing] = useState<"all" | "some" | undefined>(isPeeked ? undefined : "all")
  const onMessagesSynced = useApi("onMessagesSynced")
  useEffect(() => {
    if (missing) return onMessagesSynced((isSynced) => isSynced && setMissing(undefined)).remove
  }, [missing, onMessagesSynced])
  const isSynced = useSynced()
  useUpdateEffect(() => {
    if (isPeeked) return
    if (isSynced) latest.current()
    else setMissing((known) => known ?? "some")
  }, [isSynced])
  return {
    messages: history.data ?? NO_MESSAGES,
    isLoading: missing !== undefined,
    isOpening: missing === "all",
  }
}

const NO_MESSAGES: readonly Message[] = []

/** Uuids of the messages that people have commented on. */
export const useCommentedMessages = (): readonly string[] => {
  const { room, topic } = useChat()
  const { id: roomId, commentsOn } = room
  const shouldSync = commentsOn && topic.type === TopicType.Standard
  const { data: counts } = useSyncCommentsCount({ roomId, shouldSync }, hasOthers)
  const syncCommentsCount = useApi("syncCommentsCount")
  const isSynced = useSynced()
  useUpdateEffect(() => {
    if (commentsOn && isSynced) syncCommentsCount({ roomId }).catch(noop)
  }, [commentsOn, isSynced])
  return useMemo(() => counts?.map(({ uuid }) => uuid) ?? [], [counts])
}

const hasNewTopic = shouldUpdateObject<Topic>([
  "name",
  "state",
  "unfollowed",
  "muted",
  "isLocked",
  "pinnedMessage",
])
const hasOthers = shouldUpdateCollection(["insertions", "deletions"])

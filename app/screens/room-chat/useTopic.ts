import { useCallback, useEffect, useMemo, useState } from "react"
import { useApi, useGetMessages, useGetTopic, useSyncCommentsCount, useSynced } from "@/data/hooks"
import type { Message, ShownTopic, Topic } from "@/data/protocol"
import { hasOtherRecords, noop, shouldUpdateObject, TopicType, topicState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useFocusEffect, useNavigation } from "@/platform/navigation"
import { useRetry } from "@/platform/network"
import { useLatest, useUpdateEffect } from "@/ui/hooks"
import { useChat } from "./ChatProvider"

/**
 * Reads the topic. If it was deleted or unfollowed, the chat switches to another topic, unless it
 * was opened to show exactly such a topic (`mayBeGone`).
 */
export const useTopic = (id: string, { mayBeGone }: { mayBeGone: boolean }): ShownTopic => {
  const placeholder = useMemo((): ShownTopic => ({ id }), [id])
  const { data: topic = placeholder } = useGetTopic({ id }, hasNewTopic)
  const isGone = topic.state === topicState.DELETED || topic.unfollowed
  const whenTopicGone = useApi("whenTopicGone")
  const navigation = useNavigation()
  useFocusEffect(
    useCallback(() => {
      if (!isGone || mayBeGone) return undefined
      let isCurrent = true
      const leave = () => {
        const none = { topicId: undefined, messageUuid: undefined, commentId: undefined }
        if (isCurrent) navigation?.setParams(none)
      }
      // Stays if the service refuses, because the topic is then back.
      whenTopicGone({ id }).then(leave, noop)
      return () => {
        isCurrent = false
      }
    }, [id, isGone, mayBeGone, whenTopicGone, navigation]),
  )
  return topic
}

/**
 * The messages of the topic, newest first. While `isLoading` is set, some may be missing; while
 * `isOpening` is set, all of them may be. Failed requests are repeated once the device is online
 * again. If there has never been an answer, `isUnknown` is set: the device knows the latest message
 * at most, and the caller offers to `reload`.
 */
export const useHistory = () => {
  const { room, topic, isCommentsMode } = useChat()
  const { id: roomId, isPeeked } = room
  const scope = { topicId: topic.id, isCommentsSync: isCommentsMode }
  const history = useGetMessages({ roomId, ...scope }, hasOtherRecords)
  const getMessages = useApi("getMessages")
  const [hasFailedAgain, setFailedAgain] = useState<boolean>()
  const latest = useLatest(async () => {
    try {
      await getMessages({ roomId, ...scope })[1]?.()
      setFailedAgain(false)
    } catch {
      setFailedAgain(true)
    }
  })
  const hasFailed = hasFailedAgain ?? history.error !== undefined
  const isUnknown = hasFailed && (isCommentsMode ? !history.data?.length : !room.synced)
  useRetry(hasFailed && !isUnknown, () => latest.current())

  // Members fetch the history when the chat opens, and after each loss of the connection.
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
    isUnknown,
    reload: () => {
      setMissing("all")
      latest.current()
    },
  }
}

const NO_MESSAGES: readonly Message[] = []

/** Uuids of the messages that people have commented on. */
export const useCommentedMessages = (): readonly string[] => {
  const { room, topic } = useChat()
  const { id: roomId, commentsOn } = room
  const shouldSync = commentsOn && topic.type === TopicType.Standard
  const { data: counts } = useSyncCommentsCount({ roomId, shouldSync }, hasOtherRecords)
  const syncCommentsCount = useApi("syncCommentsCount")
  const isSynced = useSynced()
  useUpdateEffect(() => {
    if (commentsOn && isSynced)
      syncCommentsCount({ roomId }).catch(ignoreUnreachable("count the comments"))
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

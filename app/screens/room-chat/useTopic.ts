import { useCallback, useMemo } from "react"
import { hasNewDetails, useApi, useGetTopic, useSyncCommentsCount, useSynced } from "@/data/hooks"
import type { ShownTopic } from "@/data/protocol"
import { hasOtherRecords, noop, topicState } from "@/foundation"
import { ignoreUnreachable } from "@/platform/analytics"
import { useFocusEffect, useNavigation } from "@/platform/navigation"
import { useUpdateEffect } from "@/ui/hooks"
import { useChat } from "./ChatProvider"

/**
 * Reads the topic. If it was deleted or unfollowed, the chat switches to another topic, unless it
 * was opened to show exactly such a topic (`mayBeGone`).
 */
export const useTopic = (id: string, { mayBeGone }: { mayBeGone: boolean }): ShownTopic => {
  const placeholder = useMemo((): ShownTopic => ({ id }), [id])
  const { data: topic = placeholder } = useGetTopic({ id }, hasNewDetails)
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

/** Uuids of the messages that people have commented on. */
export const useCommentedMessages = (): readonly string[] => {
  const { id: roomId, commentsOn } = useChat().room
  const { data: counts } = useSyncCommentsCount({ roomId, shouldSync: commentsOn }, hasOtherRecords)
  const syncCommentsCount = useApi("syncCommentsCount")
  const isSynced = useSynced()
  useUpdateEffect(() => {
    if (commentsOn && isSynced)
      syncCommentsCount({ roomId }).catch(ignoreUnreachable("count the comments"))
  }, [commentsOn, isSynced])
  return useMemo(() => counts?.map(({ uuid }) => uuid) ?? [], [counts])
}

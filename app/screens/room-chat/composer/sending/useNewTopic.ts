import { useCallback, useEffect, useState } from "react"
import { useGetMessage } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { MessageState, shouldUpdateObject } from "@/foundation"
import { useFocusEffect } from "@/platform/navigation"
import { useChat } from "../../ChatProvider"
import type { BottomBarProps } from "../types"

/**
 * Returns a function to call with the id of a message for which a topic is created. The chat then opens
 * this topic, but only if the user is still where they sent the message, and has begun nothing else
 * there.
 */
export const useNewTopic = ({
  isIdle,
  onOpenTopic,
}: Pick<BottomBarProps, "onOpenTopic"> & { isIdle: boolean }) => {
  const { topic } = useChat()
  const [messageId, follow] = useState<string>()
  const { data: message } = useGetMessage({ id: messageId }, hasOtherPlace)
  const { topicId, state } = message ?? {}
  useEffect(() => {
    if (!messageId || !topicId || topicId === topic.id) return
    follow(undefined)
    if (isIdle && state !== MessageState.FAILED) onOpenTopic?.(topicId)
  }, [messageId, topicId, state, topic.id, isIdle, onOpenTopic])
  useFocusEffect(useCallback(() => () => follow(undefined), []))
  return follow
}

const hasOtherPlace = shouldUpdateObject<Message>(["topicId", "state"])

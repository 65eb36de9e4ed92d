import { useCallback, useEffect, useState } from "react"
import { useGetMessage } from "@/data/hooks"
import { MessageState } from "@/foundation"
import { useFocusEffect } from "@/platform/navigation"
import { useChat } from "../../ChatProvider"
import type { BottomBarProps } from "../types"

/**
 * Returns a function to call with the id of a message for which a topic is created. The chat then
 * opens this topic, but only if the user is still where they sent the message, and has begun
 * nothing else there.
 */
export const useNewTopic = ({
  isIdle,
  onOpenTopic,
}: Pick<BottomBarProps, "onOpenTopic"> & { isIdle: boolean }) => {
  const { topic } = useChat()
  const [followed, setFollowed] = useState<{ id: string; from: string }>()
  const { data: message } = useGetMessage({ id: followed?.id })
  const { topicId, state } = message ?? {}
  useEffect(() => {
    const isHere = followed?.from === topic.id
    if (!followed || (isHere && (!topicId || topicId === topic.id))) return
    setFollowed(undefined)
    if (topicId && isHere && isIdle && state !== MessageState.FAILED) onOpenTopic?.(topicId)
  }, [followed, topicId, state, topic.id, isIdle, onOpenTopic])
  useFocusEffect(useCallback(() => () => setFollowed(undefined), []))
  return useCallback((id: string) => setFollowed({ id, from: topic.id }), [topic.id])
}

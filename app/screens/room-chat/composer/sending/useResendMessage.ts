import { useCallback } from "react"
import { useApi } from "@/data/hooks"
import type { Message, MessageContent } from "@/data/protocol"
import { describeResend } from "./describeMessage"

/**
 * Sends a message again that has failed, as it was written or with another content. What is in the
 * composer stays.
 */
export const useResendMessage = () => {
  const addRoomMessage = useApi("addRoomMessage")
  return useCallback(
    (
      message: Message,
      {
        content,
        isAddTopicRestricted,
      }: { content?: MessageContent; isAddTopicRestricted?: boolean } = {},
    ) => {
      const [again, options] = describeResend(message, content)
      return addRoomMessage(again, { ...options, isAddTopicRestricted })
    },
    [addRoomMessage],
  )
}

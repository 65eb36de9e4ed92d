import { useCallback } from "react"
import { useApi } from "@/data/hooks"
import type { Message, MessageContent } from "@/data/protocol"
import { describeResend } from "./describeMessage"

/**
 * Sends a failed message again, unchanged or with another content. Doesn't touch the text in the
 * composer.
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
      const again = describeResend(message, content)
      // Without the permission to create its new topic, the message stays where it was written.
      const place = isAddTopicRestricted ? { newTopicName: null } : {}
      return addRoomMessage({ ...again, ...place })
    },
    [addRoomMessage],
  )
}

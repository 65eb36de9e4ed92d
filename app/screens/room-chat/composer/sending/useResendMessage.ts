import { useCallback } from "react"
import { useApi } from "@/data/hooks"
import type { Message } from "@/data/protocol"
import { describeResend } from "./describeMessage"

/** Sends a failed message again. Doesn't touch the text in the composer. */
export const useResendMessage = () => {
  const addRoomMessage = useApi("addRoomMessage")
  return useCallback(
    (message: Message, isAddTopicRestricted: boolean) => {
      // Without the permission to create its new topic, the message stays where it was written.
      const place = isAddTopicRestricted ? { newTopicName: null } : {}
      return addRoomMessage({ ...describeResend(message), ...place })
    },
    [addRoomMessage],
  )
}

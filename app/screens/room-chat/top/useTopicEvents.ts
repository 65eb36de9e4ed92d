import { useCallback } from "react"
import { useApi, useSynced } from "@/data/hooks"
import { useFocusEffect } from "@/platform/navigation"

/** Tells the service which topic the viewer reads, so that it sends the changes in that topic. */
export const useTopicEvents = (roomId: string, topicId: string): void => {
  const switchToTopic = useApi("switchToTopic")
  // The service has to be told again after each reconnect.
  const isSynced = useSynced()
  useFocusEffect(
    useCallback(() => {
      if (isSynced) switchToTopic({ id: topicId, roomId })
      return undefined
    }, [roomId, topicId, isSynced, switchToTopic]),
  )
}

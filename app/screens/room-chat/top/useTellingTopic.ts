import { useCallback } from "react"
import { useApi, useFocusEffect, useSynced } from "@/data/hooks"
import { SERVICE_TOPIC_IDS } from "@/foundation"

/** The service sends what changes in the topic that the viewer reads, and what has changed there. */
export const useTellingTopic = (roomId: string, topicId: string): void => {
  const switchToTopic = useApi("switchToTopic")
  // A new connection knows nothing of it.
  const isSynced = useSynced()
  useFocusEffect(
    useCallback(() => {
      if (isSynced && !SERVICE_TOPIC_IDS.includes(topicId)) switchToTopic({ id: topicId, roomId })
      return undefined
    }, [roomId, topicId, isSynced, switchToTopic]),
  )
}
